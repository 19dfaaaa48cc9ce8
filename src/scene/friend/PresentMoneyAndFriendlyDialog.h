#pragma once

#include "platform/runtime/Later.h"

namespace yolkmote {

using runtime::Later;

/// Sends the money of the touches in a friend's room, and shows what came of it.
class PresentMoneyAndFriendlyDialog {
 public:
  /// Calls back at once when nothing is to be sent.
  static void show(Later<void()> callback = {});
};

}  // namespace yolkmote
