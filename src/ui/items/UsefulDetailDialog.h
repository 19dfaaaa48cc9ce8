#pragma once

#include "platform/runtime/Later.h"

namespace yolkmote {

/// One useful item, from which it can be used or bought.
class UsefulDetailDialog {
 public:
  /// The callback comes only when the dialog is closed without a use.
  static void show(int32_t id, runtime::Later<void()> callback = {});
};

}  // namespace yolkmote
