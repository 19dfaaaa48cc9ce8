#pragma once

#include "platform/runtime/Later.h"

namespace yolkmote {

using runtime::Later;

/// Campaigns that the player has completed.
class LinkageAchievementDialog {
 public:
  /// Calls back at once when none is new.
  static void show(Later<void()> callback);
};

}  // namespace yolkmote
