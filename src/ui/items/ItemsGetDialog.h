#pragma once

#include <string>
#include <vector>

#include "data/compati/Record.h"
#include "platform/runtime/Later.h"

namespace yolkmote {

/// A list of prizes. Its screen comes later: until then it logs and calls back.
class ItemsGetDialog {
 public:
  static void show(const std::vector<Ptr<GetItemResult>>& results, runtime::Later<void()> callback,
                   const std::string& message, const std::string& title);
};

}  // namespace yolkmote
