#pragma once

#include "scene/shop/StorePrice.h"
#include "ui/kit/Parts.h"

namespace yolkmote {

/// All the currency that a pack gives.
int32_t amountOf(const MetalShopItemDef& pack);

/// What the rows of both currency shops have in common: "price", and in "bonusSprite" how the
/// amount is made up, by the text `ofThree` for a pack with bonus and campaign, else by `ofTwo`.
void showPack(Parts& row, const MetalShopItemDef& pack, const StorePrice& price,
              const std::string& ofTwo, const std::string& ofThree);

}  // namespace yolkmote
