#pragma once

#include <cstdint>

#include "platform/runtime/Later.h"

namespace yolkmote {

/// The shop for the premium currency. Its screen comes later: until then it logs and calls back.
class MetalShopDialog_Yolkmote {
 public:
  static void show(int32_t id, runtime::Later<void()> callback = {});
};

}  // namespace yolkmote
