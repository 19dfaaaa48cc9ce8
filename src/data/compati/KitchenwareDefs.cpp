#include "data/compati/KitchenwareDefs.h"

#include "data/compati/RecordBody.h"

namespace yolkmote {

template class RecordOf<KitchenwareDef, 54>;
template class RecordOf<RecipeNoteDef, 58>;

bool RecipeNoteDef::existsInRecipe(int32_t yolkmoteId) const {
  const auto has = [&](const MaybeList<int32_t>& ids) {
    return std::ranges::count(orEmpty(ids), yolkmoteId) > 0;
  };
  return has(defaults) || has(appends);
}

}  // namespace yolkmote
