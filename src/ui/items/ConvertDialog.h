#pragma once

#include <vector>

#include "data/compati/RecordClasses.h"
#include "platform/runtime/Later.h"
#include "platform/runtime/Object.h"

namespace yolkmote {

using runtime::Later;
using runtime::Ptr;

/// Tells which prizes were turned into something else.
class ConvertDialog {
 public:
  /// Calls back at once when `params` holds no conversion.
  static void show(const std::vector<Ptr<ItemParam>>& items,
                   const std::vector<Ptr<ConvertParam>>& params, Later<void()> callback = {});
};

}  // namespace yolkmote
