#include "data/compati/ShopDefs.h"

#include "data/compati/ItemParam.h"
#include "data/compati/RecordBody.h"

namespace yolkmote {

template class RecordOf<GachaDef, 64>;
template class RecordOf<GachaPriceDef, 65>;
template class RecordOf<ScreeningGachaItemParam, 70>;
template class RecordOf<MetalShopDef, 40>;
template class RecordOf<MetalShopItemDef, 41>;
template class RecordOf<PurchasePresentDef, 107>;
template class RecordOf<PurchasePresentItemDef, 108>;
template class RecordOf<MonthlyPremiumBonusDef, 117>;
template class RecordOf<ARExpansionGoodsDef, 112>;

int32_t GachaDef::getRateAtKind(int32_t kind) const {
  const auto& rates = orEmpty(ratesAtKind);
  return kind >= 0 && static_cast<size_t>(kind) < rates.size() ? rates[static_cast<size_t>(kind)]
                                                               : 0;
}

Ptr<PurchasePresentItemDef> PurchasePresentDef::getItem(int32_t price) const {
  Ptr<PurchasePresentItemDef> forAnyPrice;
  for (const Ptr<PurchasePresentItemDef>& present : orEmpty(presents)) {
    if (!present) continue;
    if (present->price == price) return present;
    if (present->price == 0) forAnyPrice = present;
  }
  return forAnyPrice;
}

}  // namespace yolkmote
