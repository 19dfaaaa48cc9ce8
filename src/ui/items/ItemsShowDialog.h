#pragma once

#include <string>
#include <vector>

#include "data/compati/RecordClasses.h"
#include "platform/runtime/Later.h"
#include "platform/runtime/Object.h"

namespace yolkmote {

using runtime::Later;
using runtime::Ptr;

/// A list of items, only to be looked at.
class ItemsShowDialog {
 public:
  static void show(const std::vector<Ptr<ItemParam>>& items, Later<void()> callback,
                   const std::string& message, const std::string& title = "");
};

}  // namespace yolkmote
