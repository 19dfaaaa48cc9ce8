#pragma once

namespace yolkmote {

class TwitterManager {
 public:
  /// Fetches the player's own picture into the settings, once he is signed in.
  static void loadMyProfileImage();
};

}  // namespace yolkmote
