#pragma once

#include "platform/runtime/Later.h"
#include "platform/runtime/Object.h"

namespace yolkmote {

using runtime::Later;
using runtime::Ptr;

class FriendScene_Yolkmote;

/// Friends on the social networks who play, too.
class SnsFriendListDialog {
 public:
  /// `friendScene` may be null.
  static void show(const Ptr<FriendScene_Yolkmote>& friendScene, Later<void()> callback = {});
};

}  // namespace yolkmote
