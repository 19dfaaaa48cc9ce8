#pragma once

#include <cstdint>

#include "platform/runtime/Later.h"

namespace yolkmote {

using runtime::Later;

/// Celebrates the player's new rank.
class LevelUpDialog {
 public:
  static void show(int32_t lastLevel, Later<void()> callback);
};

}  // namespace yolkmote
