#include "app/StoreCatalogue.h"

#include "data/GameSetting.h"
#include "util/StringUtil.h"

namespace yolkmote {

namespace {

std::vector<Ptr<MetalShopItemDef>> allProducts() {
  std::vector<Ptr<MetalShopItemDef>> products;
  const GameDef& def = GameSetting::def();
  for (const auto& [id, shop] : def.metalShopTable) {
    if (shop && shop->items)
      products.insert(products.end(), shop->items->begin(), shop->items->end());
  }
  for (const auto& [id, item] : def.setItemMap) {
    if (item) products.push_back(item->chargeItem);
  }
  for (const auto& [id, pass] : def.monthlyPremiumBonusTable) {
    if (pass) products.push_back(pass->item);
  }
  return products;
}

}  // namespace

std::optional<std::string> storePriceOf(const std::string& productId) {
  for (Ptr<MetalShopItemDef> product : allProducts()) {
    for (; product; product = product->overlap) {
      if (product->product_id == productId)
        return "¥" + StringUtil::getNumStringCommas(product->price);
    }
  }
  return std::nullopt;
}

}  // namespace yolkmote
