#pragma once

#include "platform/runtime/Later.h"

namespace yolkmote {

using runtime::Later;

/// Presents kitchenware that has become available.
class AcquiredKitchenwareDialog {
 public:
  /// Calls back at once when there is none.
  static void show(Later<void()> callback = {});
};

}  // namespace yolkmote
