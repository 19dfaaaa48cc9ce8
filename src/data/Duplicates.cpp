/*
 * Works out the sub metal that replaces a duplicate: the item's kind picks a map of definitions,
 * its id the price in it. A price in free metal is converted at METAL_EXCHANGE_RATE; a price of
 * another kind, or none, gives the flat amount.
 */
#include "data/Duplicates.h"

#include "data/compati/GameDef.h"
#include "data/compati/ItemDefs.h"
#include "data/compati/ItemParam.h"
#include "data/compati/UserData.h"

namespace yolkmote {

namespace {

/// Null for what no shop sells.
Ptr<ItemParam> priceOf(const GameDef& master, const ItemParam& item) {
  // An id that the map lacks and a definition without a price both give null here, and so end in
  // the flat amount.
  const auto in = [&](const auto& defs) {
    const auto def = valueAt(defs, item.id);
    return def ? def->price : nullptr;
  };
  switch (item.kind) {
    case ItemParam::KIND_DECORATION:
      return in(master.decorationMap);
    case ItemParam::KIND_UTENSIL:
      return in(master.utensilMap);
    case ItemParam::KIND_AVATAR:
      return in(master.avatarMap);
    default:
      return nullptr;
  }
}

}  // namespace

ItemParam inPlaceOf(const GameDef& master, const ItemParam& owned) {
  constexpr int32_t AS_THE_BEST_CAPSULE = 50;
  const auto price = priceOf(master, owned);
  // The number comes from the price; how many the owned item stands for plays no part.
  const bool costsMetal = price && price->kind == ItemParam::KIND_FREE_METAL;
  return {ItemParam::KIND_SUB_METAL, 0,
          costsMetal ? price->num * UserData::METAL_EXCHANGE_RATE : AS_THE_BEST_CAPSULE};
}

}  // namespace yolkmote
