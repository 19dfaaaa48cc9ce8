#pragma once

#include <cstdint>
#include <vector>

namespace yolkmote {

/// A card to share, of the creatures that the player wishes for.
class WantedShareDialog {
 public:
  /// One to three ids, in the order of their slots.
  static void show(const std::vector<int32_t>& yolkmoteIds);
};

}  // namespace yolkmote
