#pragma once

#include "platform/runtime/Later.h"

namespace yolkmote {

using runtime::Later;

/// Moves the player's account from or to another device.
/// Its screen comes later: until then it only logs that it was wanted.
class TakeoverSelectDialog {
 public:
  static constexpr bool IS_BUILT = false;  ///< until then its button is disabled
  static void show(Later<void(Later<void()>)> login);
};

}  // namespace yolkmote
