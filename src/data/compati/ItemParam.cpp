/*
 * Sorts item kinds by whether a number, a name or both present them. Ranking points, monthly
 * bonuses and set items fit none of these groups, so callers can get false from every test.
 */
#include "data/compati/ItemParam.h"

namespace yolkmote {

bool ItemKinds::hasNumber(int32_t kind) {
  switch (kind) {
    case KIND_MONEY:
    case KIND_CHARGE_MONEY:
    case KIND_FREE_METAL:
    case KIND_CHARGE_METAL:
    case KIND_SUB_METAL:
    case KIND_YOLKMOTE:
    case KIND_USEFUL:
    case KIND_STAMP:
      return true;
    default:
      return false;
  }
}

bool ItemKinds::useOnlyNum(int32_t kind) {
  return kind == KIND_MONEY || kind == KIND_CHARGE_MONEY;
}

bool ItemKinds::useOnlyName(int32_t kind) {
  switch (kind) {
    case KIND_KITCHENWARE:
    case KIND_RECIPE_NOTE:
    case KIND_RECIPE:
    case KIND_DECORATION:
    case KIND_UTENSIL:
    case KIND_AVATAR:
    case KIND_COMMENT:
      return true;
    default:
      return false;
  }
}

bool ItemKinds::useOnlyNameAndNum(int32_t kind) {
  // KIND_ONLY_SHOW is named apart because hasNumber denies it; KIND_MONEY has a number but drops
  // out through useOnlyNum.
  return kind == KIND_ONLY_SHOW || (hasNumber(kind) && !useOnlyNum(kind));
}

}  // namespace yolkmote
