/*
 * Finds a product by its id among the metal shops, then the item sets, then the monthly passes;
 * the first match wins.
 */
#include "data/StoreProducts.h"

#include "data/compati/GameDef.h"
#include "data/compati/ItemDefs.h"

namespace yolkmote {

StoreProduct findProduct(const GameDef& master, const std::string& productId) {
  // Each item can head a chain of overlapping ones, so the whole chain is searched.
  const auto search = [&](Ptr<MetalShopItemDef> def) {
    while (def && def->product_id != productId) def = def->overlap;
    return def;
  };
  for (const auto& [id, shop] : master.metalShopTable) {
    for (const auto& item : orEmpty(shop->items)) {
      if (const auto def = search(item)) return {def, shop->id};
    }
  }
  for (const auto& [id, set] : master.setItemMap) {
    if (const auto def = search(set->chargeItem))
      return {.def = def, .shop = MetalShopDef::TYPE_SETITEM, .set = set};
  }
  for (const auto& [id, pass] : master.monthlyPremiumBonusTable) {
    // The shop keeps its default here; the pass tells the purchase apart.
    if (const auto def = search(pass->item)) return {.def = def, .pass = pass};
  }
  return {};
}

}  // namespace yolkmote
