#pragma once

#include "data/compati/RecordClasses.h"
#include "platform/runtime/Later.h"
#include "platform/runtime/Object.h"

namespace yolkmote {

using runtime::Later;
using runtime::Ptr;

/// Picks a creature to wish for.
class WantedListDialog {
 public:
  /// `callback` runs only after a choice; null is the empty one.
  static void show(Later<void(const Ptr<YolkmoteDef>&)> callback);
};

}  // namespace yolkmote
