#pragma once

#include <cstdint>

namespace yolkmote {

/// The card of a creature that comes out by accident.
class HappeningDetailDialog {
 public:
  static void show(int32_t yolkmoteId);
};

}  // namespace yolkmote
