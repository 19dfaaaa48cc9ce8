#pragma once

#include <cstdint>
#include <vector>

#include "data/compati/RecordClasses.h"
#include "platform/runtime/Later.h"
#include "platform/runtime/Object.h"

namespace yolkmote {

using runtime::Later;
using runtime::Ptr;

/// Items that the caller has credited already, one page each.
class AcquiredItemDialog {
 public:
  static void show(const std::vector<Ptr<ItemParam>>& items,
                   const std::vector<Ptr<ConvertParam>>& params, Later<void()> callback = {},
                   int32_t visibleState = 94);
};

}  // namespace yolkmote
