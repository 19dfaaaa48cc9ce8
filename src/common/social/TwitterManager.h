#pragma once

#include "common/social/SnsCallbacks.h"

namespace yolkmote {

/// The player's Twitter account. He signs in through the browser, which comes back by the game's
/// URL scheme; the link lasts as long as the device keeps the token.
class TwitterManager {
 public:
  static bool isLinked();
  /// Links or refreshes the account and reads its friends; with `force` without asking the player.
  static void load(SnsFriendCallback friendCallback = {}, bool force = false,
                   SnsResultCallback resultCallback = {});
  static void unlink(SnsResultCallback resultCallback = {});

  /// Fetches the player's own picture into the settings, once he is signed in.
  static void loadMyProfileImage(SnsFriendCallback friendCallback = {});
  static void sendTweet(const std::string& text);
};

}  // namespace yolkmote
