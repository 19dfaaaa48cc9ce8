#pragma once

#include <cstdint>

namespace yolkmote {

/// What a recipe is waiting for.
class LockedRecipeDialog {
 public:
  static void show(int32_t yolkmoteId);
};

}  // namespace yolkmote
