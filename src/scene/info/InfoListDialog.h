#pragma once

#include <cstdint>

#include "platform/runtime/Later.h"

namespace yolkmote {

using runtime::Later;

/// The box of news and presents.
class InfoListDialog {
 public:
  /// An icon id above 0 opens the first mail that bears it.
  static void show(Later<void()> callback, int32_t noticeIconId = 0);
};

}  // namespace yolkmote
