#pragma once

#include <cstdint>

#include "platform/runtime/Later.h"

namespace yolkmote {

using runtime::Later;

/// The shop for the premium currency.
class MetalShopDialog_Yolkmote {
 public:
  static void show(int32_t id, Later<void()> callback = {});
};

}  // namespace yolkmote
