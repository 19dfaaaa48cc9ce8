#pragma once

#include <cstdint>

namespace yolkmote {

/// One room, and the button that moves into it.
class DecorationDetailDialog {
 public:
  static void show(int32_t id);
};

}  // namespace yolkmote
