#pragma once

#include <string>

#include "data/compati/RecordClasses.h"
#include "platform/runtime/Later.h"
#include "platform/runtime/Object.h"

namespace yolkmote {

using runtime::Later;
using runtime::Ptr;

/// A single prize, credited when it is closed.
class ItemGetDialog {
 public:
  static void show(const Ptr<GetItemResult>& result, Later<void()> callback,
                   const std::string& message, const std::string& title = "");
};

}  // namespace yolkmote
