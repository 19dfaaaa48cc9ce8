#pragma once

#include <string>

#include "data/compati/RecordClasses.h"
#include "platform/runtime/Object.h"

namespace yolkmote {

using runtime::Ptr;

/// One item with its description.
class ItemDetailDialog {
 public:
  static void show(const Ptr<ItemParam>& item, const std::string& title = "");
};

}  // namespace yolkmote
