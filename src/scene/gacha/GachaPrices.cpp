#include "scene/gacha/GachaPrices.h"

#include "data/player/GachaPart.h"
#include "data/player/UserDataWrapper.h"
#include "data/player/YolkmotePart.h"

namespace yolkmote::gacha {

const GachaPriceDef& tierOf(const GachaDef& def, int32_t priceIndex) {
  return *orEmpty(def.prices).at(priceIndex);
}

const ItemParam& getPrice(const GachaDef& def, int32_t priceIndex) {
  for (const auto& price : orEmpty(tierOf(def, priceIndex).prices)) {
    if (player().hasItem(*price)) return *price;
  }
  return getLastPrice(def, priceIndex);
}

const ItemParam& getLastPrice(const GachaDef& def, int32_t priceIndex) {
  const auto& prices = orEmpty(tierOf(def, priceIndex).prices);
  return *prices.at(prices.size() - 1);
}

bool isLastPrice(const GachaDef& def, int32_t priceIndex) {
  return &getPrice(def, priceIndex) == &getLastPrice(def, priceIndex);
}

int32_t playsForAllMoney(const GachaDef& def, int32_t priceIndex) {
  const int32_t each = getPrice(def, priceIndex).num;
  if (each <= 0) return 0;
  return std::min(UserDataWrapper::gachaPart().getRestCountAtDaily(def.id, priceIndex),
                  player().getMoney() / each);
}

bool isCompleted(const GachaDef& def) {
  return std::ranges::all_of(orEmpty(def.screeningItems), [](const auto& prize) {
    return prize->item->kind != ItemParam::KIND_RECIPE ||
           UserDataWrapper::yolkmotePart().hasRecipe(prize->item->id);
  });
}

}  // namespace yolkmote::gacha
