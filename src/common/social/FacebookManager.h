#pragma once

#include <string>

#include "common/social/SnsCallbacks.h"
#include "platform/runtime/Object.h"

namespace quorral {
class Texture;
}

namespace yolkmote {

/// The player's Facebook account. He logs in on a page inside the game, anew for each load().
class FacebookManager {
 public:
  static bool isLinked();
  /// Links or refreshes the account and reads its friends; with `force` without asking the player.
  static void load(SnsFriendCallback friendCallback = {}, bool force = false,
                   SnsResultCallback resultCallback = {});
  static void unlink(SnsResultCallback resultCallback = {});
  /// Ends a load() without an answer, for a screen that goes.
  static void abandon();

  /// Fetches the picture of a user into the settings.
  static void loadProfileImage(const std::string& uid,
                               runtime::Later<void(runtime::Ptr<quorral::Texture>)> callback = {});
};

}  // namespace yolkmote
