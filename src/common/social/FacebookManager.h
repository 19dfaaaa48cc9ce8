#pragma once

#include <string>

namespace yolkmote {

class FacebookManager {
 public:
  /// Fetches the picture of a user into the settings.
  static void loadProfileImage(const std::string& uid);
};

}  // namespace yolkmote
