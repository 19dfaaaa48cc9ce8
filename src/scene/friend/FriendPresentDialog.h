#pragma once

#include "data/compati/RecordClasses.h"
#include "platform/runtime/Later.h"
#include "platform/runtime/Object.h"

namespace yolkmote {

using runtime::Later;
using runtime::Ptr;

/// A creature that a friend has sent.
class FriendPresentDialog {
 public:
  /// `sender` may be null. `callback` does not run when the player leaves for his room.
  static void show(const Ptr<SystemMailData>& mail, const Ptr<UserProfileData>& sender,
                   Later<void()> callback);
};

}  // namespace yolkmote
