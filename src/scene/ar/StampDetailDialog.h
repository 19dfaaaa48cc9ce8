#pragma once

#include <cstdint>

namespace yolkmote {

/// One stamp, and the way to the camera.
class StampDetailDialog {
 public:
  static void show(int32_t id);
};

}  // namespace yolkmote
