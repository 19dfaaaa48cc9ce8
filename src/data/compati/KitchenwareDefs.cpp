/*
 * Looks a creature up in a note's defaults and appends; happeningIds and failureIds don't count.
 */
#include "data/compati/KitchenwareDefs.h"

namespace yolkmote {

bool RecipeNoteDef::existsInRecipe(int32_t yolkmoteId) const {
  const auto has = [&](const MaybeList<int32_t>& ids) {
    return std::ranges::count(orEmpty(ids), yolkmoteId) > 0;
  };
  return has(defaults) || has(appends);
}

}  // namespace yolkmote
