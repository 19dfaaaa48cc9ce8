#pragma once

#include <cstdint>
#include <vector>

namespace yolkmote {

/// A card to share, of a creature or of a gacha prize.
class YolkmoteShareDialog {
 public:
  static void show(const std::vector<int32_t>& yolkmoteIds);
  static void showFromGacha(int32_t itemId, int32_t itemKind);
};

}  // namespace yolkmote
