#include "scene/shop/OfferedSets.h"

#include "data/GameSetting.h"
#include "data/TimeZoneUtil.h"
#include "data/player/UserDataWrapper.h"

namespace yolkmote {

OfferedSets::OfferedSets(int32_t viewType) {
  const int32_t now = TimeZoneUtil::epochMillisToOffsetSecs();
  for (const auto& [id, set] : GameSetting::def().setItemMap) {
    if (!set || !set->chargeItem || set->viewType != viewType || !set->inTerm(now)) continue;
    (player().isBuyableSetItem(*set) ? buyable : soldOut).push_back(set);
  }
}

}  // namespace yolkmote
