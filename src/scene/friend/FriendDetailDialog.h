#pragma once

#include <cstdint>

#include "data/compati/RecordClasses.h"
#include "platform/runtime/Later.h"
#include "platform/runtime/Object.h"

namespace yolkmote {

using runtime::Later;
using runtime::Ptr;

/// One friend: who he is, what he wishes for and what he was given.
class FriendDetailDialog {
 public:
  struct Params {
    Ptr<UserProfileData> profile;
    Later<void()> removeFunc;  ///< the player has confirmed the removal, which the caller sends
    Later<void()> backFromRoomFunc = {};
    bool disabledRoomButton = false;
  };

  static void show(const Params& params, int32_t state = 94);
};

}  // namespace yolkmote
