#pragma once

#include "platform/runtime/Later.h"

namespace yolkmote {

using runtime::Later;

/// Offers to check or to clear the downloaded files.
/// Its screen comes later: until then it only logs that it was wanted.
class CacheCheckSelectDialog {
 public:
  static constexpr bool IS_BUILT = false;  ///< until then its button is disabled
  static void show(bool fromTitle);
};

}  // namespace yolkmote
