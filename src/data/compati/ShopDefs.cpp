/*
 * Looks up a machine's draw rate by item kind and a purchase's present by price.
 */
#include "data/compati/ShopDefs.h"

#include "data/compati/ItemParam.h"

namespace yolkmote {

int32_t GachaDef::getRateAtKind(int32_t kind) const {
  const auto& rates = orEmpty(ratesAtKind);
  // The sign is tested before the cast, since -1 as size_t would be huge. With three rates, kind 3
  // gives 0.
  return kind >= 0 && static_cast<size_t>(kind) < rates.size() ? rates[static_cast<size_t>(kind)]
                                                               : 0;
}

Ptr<PurchasePresentItemDef> PurchasePresentDef::getItem(int32_t price) const {
  Ptr<PurchasePresentItemDef> forAnyPrice;
  for (const Ptr<PurchasePresentItemDef>& present : orEmpty(presents)) {
    if (!present) continue;
    if (present->price == price) return present;
    // Only remembered, because an exact price may still follow.
    if (present->price == 0) forAnyPrice = present;
  }
  return forAnyPrice;
}

}  // namespace yolkmote
