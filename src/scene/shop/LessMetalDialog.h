#pragma once

#include <cstdint>

namespace yolkmote {

/// Says that metal is short, and leads to its shop.
class LessMetalDialog {
 public:
  static void show(int32_t less = 0, bool needOfferwall = false);
};

}  // namespace yolkmote
