#pragma once

#include "data/compati/RecordClasses.h"
#include "platform/runtime/Later.h"
#include "platform/runtime/Object.h"

namespace yolkmote {

using runtime::Later;
using runtime::Ptr;

/// Sells a room.
class DecorationPurchaseDialog {
 public:
  /// `callback` runs only after a purchase, once the dialog has closed.
  static void show(const Ptr<ItemParam>& item, Later<void()> callback);
};

}  // namespace yolkmote
