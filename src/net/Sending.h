#pragma once

#include "platform/runtime/Later.h"

namespace yolkmote {

/// How a request to the game server differs from others.
struct Sending {
  bool extrasFirst = false;   ///< the answer's extras are applied before the callback
  bool forwardTitle = false;  ///< a lost connection leads to the title without a second try
  /// For what can wait: runs when the server refuses, in place of the message that leads to the
  /// title.
  runtime::Later<void()> refused;
};

}  // namespace yolkmote
