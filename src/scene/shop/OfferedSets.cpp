#include "scene/shop/OfferedSets.h"

#include "data/Duplicates.h"
#include "data/GameSetting.h"
#include "data/TimeZoneUtil.h"
#include "data/compati/ItemParam.h"
#include "data/player/UserDataWrapper.h"

namespace yolkmote {

OfferedSets::OfferedSets(int32_t viewType) {
  const int32_t now = TimeZoneUtil::epochMillisToOffsetSecs();
  for (const auto& [id, set] : GameSetting::def().setItemMap) {
    if (!set || !set->chargeItem || set->viewType != viewType || !set->inTerm(now)) continue;
    (player().isBuyableSetItem(*set) ? buyable : soldOut).push_back(set);
  }
}

SetContents::SetContents(const SetItemDef& set) : items(orEmpty(set.items)) {
  const auto fits = [](const auto& item) { return player().isItemAddable(*item); };
  if (set.alternativeParam && std::ranges::none_of(items, fits)) {
    items = replacements = orEmpty(set.alternativeParam->items);
    return;
  }
  for (auto& item : items) {
    if (fits(item) || !ItemParam::useOnlyName(item->kind)) continue;
    item = std::make_shared<ItemParam>(inPlaceOf(GameSetting::def(), *item));
    replacements.push_back(item);
  }
}

}  // namespace yolkmote
