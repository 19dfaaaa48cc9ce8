/*
 * Works out the plays left on a gacha machine by subtracting the player's recorded plays from the
 * limits in the game settings.
 */
#include "data/player/GachaPart.h"

#include "data/GameSetting.h"
#include "data/compati/OwnedData.h"
#include "util/Saturating.h"

namespace yolkmote {

namespace {
template <class T>
Ptr<T> at(const MaybeList<Ptr<T>>& list, int32_t index) {
  const auto& elements = orEmpty(list);
  return index >= 0 && index < static_cast<int32_t>(elements.size()) ? elements[index] : nullptr;
}
}  // namespace

int32_t GachaPart::getRestCountAtDaily(int32_t gachaId, int32_t priceIndex) const {
  const auto def = GameSetting::getGacha(gachaId);
  const auto price = def ? at(def->prices, priceIndex) : nullptr;
  if (!price) return 0;
  if (price->numDaily <= 0) return -1;
  const auto gacha = valueAt(data().gachaMap, gachaId);
  const auto played = gacha ? at(gacha->prices, priceIndex) : nullptr;
  // The floor of 0 matters because -1 means no limit: 3 daily plays with 4 recorded would
  // otherwise give -1 and look unlimited. Without a record, the full number is left.
  return std::max(0, saturatingSubtract(price->numDaily, played ? played->dailyPlayCount : 0));
}

int32_t GachaPart::getRestCountAtFree(int32_t gachaId) const {
  const auto def = GameSetting::getGacha(gachaId);
  const auto gacha = valueAt(data().gachaMap, gachaId);
  // There is no unlimited case here; an unknown machine gives 0.
  return def ? std::max(0, saturatingSubtract(def->numFree, gacha ? gacha->freePlayCount : 0)) : 0;
}

void GachaPart::updateUserGachaData(const Ptr<UserGachaData>& gacha) {
  put(data().gachaMap, gacha);
}

}  // namespace yolkmote
