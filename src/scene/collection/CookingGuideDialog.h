#pragma once

#include "platform/runtime/Later.h"

namespace yolkmote {

using runtime::Later;

/// Asks whether to go and cook a creature.
class CookingGuideDialog {
 public:
  /// `callback` runs only when the player wants to.
  static void show(Later<void()> callback);
};

}  // namespace yolkmote
