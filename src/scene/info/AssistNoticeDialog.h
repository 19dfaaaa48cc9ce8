#pragma once

#include "platform/runtime/Later.h"

namespace yolkmote {

using runtime::Later;

/// Who has helped in the kitchen or left money.
class AssistNoticeDialog {
 public:
  /// Calls back at once when nobody has.
  static void show(Later<void()> callback = {});
};

}  // namespace yolkmote
