#include "scene/shop/PackRow.h"

#include "data/compati/ShopDefs.h"
#include "util/Saturating.h"

namespace yolkmote {

int32_t amountOf(const MetalShopItemDef& pack) {
  return saturate(int64_t{pack.value} + pack.bonus + pack.campaign);
}

void showPack(Parts& row, const MetalShopItemDef& pack, const StorePrice& price,
              const std::string& ofTwo, const std::string& ofThree) {
  row.setText("price", price.text());
  row.setShown("bonusSprite", pack.bonus > 0 || pack.campaign > 0);
  const std::string value = withCommas(pack.value);
  row.setText("bonus",
              pack.bonus > 0 && pack.campaign > 0
                  ? uiText(ofThree, value, withCommas(pack.bonus), withCommas(pack.campaign))
                  : uiText(ofTwo, value, withCommas(std::max(pack.bonus, pack.campaign))));
}

}  // namespace yolkmote
