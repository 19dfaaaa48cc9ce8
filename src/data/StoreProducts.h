#pragma once

#include "data/compati/ShopDefs.h"

namespace yolkmote {

/// What the store sells under an id, and what its purchase brings besides the product's own.
struct StoreProduct {
  Ptr<MetalShopItemDef> def;  ///< null for an unknown id
  int32_t shop = MetalShopDef::TYPE_METAL;
  Ptr<SetItemDef> set;
  Ptr<MonthlyPremiumBonusDef> pass;
};
StoreProduct findProduct(const GameDef& master, const std::string& productId);

}  // namespace yolkmote
