#pragma once

#include <cstdint>

namespace yolkmote {

/// What a recipe note is waiting for.
class LockedRecipeNoteDialog {
 public:
  static void show(int32_t recipeNoteId);
};

}  // namespace yolkmote
