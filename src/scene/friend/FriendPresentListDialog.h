#pragma once

#include <cstdint>

namespace yolkmote {

/// The friends to whom a creature can be given.
class FriendPresentListDialog {
 public:
  static void show(int32_t yolkmoteId, bool checkDeliver = false);
};

}  // namespace yolkmote
