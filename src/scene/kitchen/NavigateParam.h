#pragma once

#include <cstdint>

namespace yolkmote {

/// Where in the recipe book a visit of the kitchen begins.
struct NavigateParam {
  int32_t kitchenwareType = 0;
  int32_t kitchenwareId = 0;
  int32_t recipeNoteId = 0;  ///< this and the next are 0 unless one creature is aimed at
  int32_t yolkmoteId = 0;
};

}  // namespace yolkmote
