#pragma once

#include <cstdint>

#include "platform/runtime/Later.h"
#include "platform/runtime/Object.h"

namespace runtime {
class Bitmap;
}

namespace yolkmote {

using runtime::Later;
using runtime::Ptr;

/// Shares an announcement's picture for a present.
class PRShareDialog {
 public:
  static void show(int32_t identifiedPresentId, const Ptr<runtime::Bitmap>& picture,
                   Later<void()> callback);
};

}  // namespace yolkmote
