#pragma once

#include <string>
#include <vector>

#include "data/compati/RecordClasses.h"
#include "platform/runtime/Later.h"
#include "platform/runtime/Object.h"

namespace yolkmote {

using runtime::Later;
using runtime::Ptr;

/// Credits the results that did not go to the present box, and lists them all.
class BulkItemResultDialog {
 public:
  static void show(const std::vector<Ptr<GetItemResult>>& results, Later<void()> callback,
                   const std::string& message, const std::string& title = "");
};

}  // namespace yolkmote
