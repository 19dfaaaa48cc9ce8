#pragma once

#include "platform/runtime/Later.h"

namespace yolkmote {

using runtime::Later;

/// Presents recipe notes that have become available.
class AcquiredRecipeNoteDialog {
 public:
  /// Calls back at once when there is none.
  static void show(Later<void()> callback = {});
};

}  // namespace yolkmote
