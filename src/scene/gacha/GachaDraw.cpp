#include "scene/gacha/GachaDraw.h"

#include "data/compati/Results.h"

namespace yolkmote {

GachaDraws drawsOf(const GachaResult& result) {
  const auto &items = orEmpty(result.items), &duplicates = orEmpty(result.convertedItems);
  const auto &rarities = orEmpty(result.rarities), &worth = orEmpty(result.worthFlags);
  const size_t count = items.size();
  if (count == 0 || orEmpty(result.params).size() != count || duplicates.size() != count ||
      rarities.size() != count || worth.size() != count || std::ranges::count(items, nullptr) > 0) {
    throw runtime::ValueError("the lists of a gacha's result don't match");
  }
  GachaDraws draws;
  for (size_t i = 0; i < count; ++i) {
    draws.push_back({*items[i], duplicates[i] ? std::optional(*duplicates[i]) : std::nullopt,
                     rarities[i], worth[i] != 0});
  }
  return draws;
}

}  // namespace yolkmote
