#pragma once

#include <cstdint>

namespace yolkmote {

/// Says that money is short, and leads to its shop.
class LessMoneyDialog {
 public:
  static void show(int32_t less = 0);
};

}  // namespace yolkmote
