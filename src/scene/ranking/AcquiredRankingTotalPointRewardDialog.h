#pragma once

#include "platform/runtime/Later.h"

namespace yolkmote {

using runtime::Later;

/// The rewards for the points of all players together.
class AcquiredRankingTotalPointRewardDialog {
 public:
  static void show(Later<void()> callback = {});
};

}  // namespace yolkmote
