#pragma once

#include <algorithm>

#include "data/compati/Constants.h"
#include "data/compati/GameDef.h"
#include "data/compati/ItemDefs.h"
#include "data/compati/RuleDef.h"

namespace yolkmote {

/// Whether a talk of the guide can lead to that utensil in the shop; for the game and its server.
inline bool sellsUtensil(const GameDef& master, int32_t id) {
  const auto utensil = valueAt(master.utensilMap, id);
  return utensil && utensil->price &&
         std::ranges::count(orEmpty(master.rule->shopItems), YolkmoteConstants::SHOP_UTENSIL) > 0;
}

}  // namespace yolkmote
