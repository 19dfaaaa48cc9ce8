#pragma once

#include <cstdint>

#include "platform/runtime/Later.h"

namespace yolkmote {

using runtime::Later;

/// Picks the comment of the player's profile.
class CommentSelectDialog {
 public:
  /// `callback` runs only after a choice, with the comment's id.
  static void show(Later<void(int32_t)> callback, bool isOpening = false);
};

}  // namespace yolkmote
