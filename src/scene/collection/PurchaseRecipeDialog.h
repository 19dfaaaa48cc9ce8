#pragma once

#include <cstdint>

#include "platform/runtime/Later.h"

namespace yolkmote {

using runtime::Later;

/// Sells a recipe note.
class PurchaseRecipeDialog {
 public:
  /// `callback` runs only after a purchase, once the dialog has closed.
  static void show(int32_t id, Later<void()> callback);
};

}  // namespace yolkmote
