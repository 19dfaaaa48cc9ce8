#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/compati/RecordClasses.h"
#include "platform/runtime/Later.h"
#include "platform/runtime/Object.h"

namespace yolkmote {

using runtime::Later;
using runtime::Ptr;

/// Rewards of a ranking event, one after the other.
class RankingRewardGetDialog {
 public:
  static void show(int32_t rankingId, const std::vector<Ptr<ItemParam>>& items,
                   Later<void()> callback, const std::vector<std::string>& messages,
                   const std::vector<std::string>& titles = {});
};

}  // namespace yolkmote
