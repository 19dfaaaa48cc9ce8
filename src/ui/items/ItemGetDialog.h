#pragma once

#include <string>
#include <vector>

#include "data/compati/Record.h"
#include "platform/runtime/Later.h"

namespace yolkmote {

/// A single prize, credited when it is closed. Its screen comes later: until then it logs and calls
/// back.
class ItemGetDialog {
 public:
  static void show(const Ptr<GetItemResult>& result, runtime::Later<void()> callback,
                   const std::string& message, const std::string& title);
};

}  // namespace yolkmote
