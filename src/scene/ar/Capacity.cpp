#include "scene/ar/Capacity.h"

#include "data/GameSetting.h"
#include "data/compati/ShopDefs.h"
#include "data/compati/UserData.h"
#include "data/player/UserDataWrapper.h"

namespace yolkmote {

namespace {
const std::vector<int16_t>& tableOf(const Capacity& capacity) {
  const RuleDef& rule = GameSetting::getRule();
  return orEmpty(capacity.isForStamps() ? rule.placeArStampNumTable : rule.placeArYolkmoteNumTable);
}
}  // namespace

bool Capacity::isForStamps() const {
  return type == ARExpansionGoodsDef::TYPE_PLACE_STAMP;
}

int16_t& Capacity::steps() const {
  UserData& player = *UserDataWrapper::data();
  return isForStamps() ? player.placeStampExpansionCount : player.placeYolkmoteExpansionCount;
}

int32_t Capacity::after(int32_t steps) const {
  const auto& table = tableOf(*this);
  return table.empty() ? 0 : table[std::min<size_t>(steps, table.size() - 1)];
}

bool Capacity::canGrow() const {
  return steps() + 1 < std::ssize(tableOf(*this));
}

}  // namespace yolkmote
