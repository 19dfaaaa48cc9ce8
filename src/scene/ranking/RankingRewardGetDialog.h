#pragma once

#include <string>
#include <vector>

#include "data/compati/Record.h"
#include "platform/runtime/Later.h"

namespace yolkmote {

/// Rewards of a ranking event, one after the other. Its screen comes later: until then it logs and
/// calls back.
class RankingRewardGetDialog {
 public:
  static void show(int32_t rankingId, const std::vector<Ptr<ItemParam>>& items,
                   runtime::Later<void()> callback, const std::vector<std::string>& messages,
                   const std::vector<std::string>& titles);
};

}  // namespace yolkmote
