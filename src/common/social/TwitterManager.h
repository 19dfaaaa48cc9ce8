#pragma once

#include "common/social/SnsCallbacks.h"

namespace yolkmote {

class TwitterManager {
 public:
  static bool isLinked();
  /// Links or refreshes the account and reads its friends; with `force` without asking the player.
  static void load(SnsFriendCallback friendCallback = {}, bool force = false,
                   SnsResultCallback resultCallback = {});
  static void unlink(SnsResultCallback resultCallback = {});

  /// Fetches the player's own picture into the settings, once he is signed in.
  static void loadMyProfileImage();
};

}  // namespace yolkmote
