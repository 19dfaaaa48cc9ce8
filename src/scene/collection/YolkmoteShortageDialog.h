#pragma once

#include <cstdint>

namespace yolkmote {

/// The card of a creature of which the player has too few.
class YolkmoteShortageDialog {
 public:
  static void show(int32_t yolkmoteId);
};

}  // namespace yolkmote
