#pragma once

#include <string>

#include "common/social/SnsCallbacks.h"

namespace yolkmote {

class FacebookManager {
 public:
  static bool isLinked();
  /// Links or refreshes the account and reads its friends; with `force` without asking the player.
  static void load(SnsFriendCallback friendCallback = {}, bool force = false,
                   SnsResultCallback resultCallback = {});
  static void unlink(SnsResultCallback resultCallback = {});

  /// Fetches the picture of a user into the settings.
  static void loadProfileImage(const std::string& uid);
};

}  // namespace yolkmote
