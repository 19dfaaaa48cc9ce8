#pragma once

#include "platform/runtime/Later.h"

namespace yolkmote {

/// The rewards for the points of all players together. Its screen comes later: until then it logs
/// and calls back.
class AcquiredRankingTotalPointRewardDialog {
 public:
  static void show(runtime::Later<void()> callback = {});
};

}  // namespace yolkmote
