#pragma once

#include <string>

#include "platform/runtime/Later.h"

namespace yolkmote {

/// The token by which the game server reaches this phone with notices.
class PushNotificationManager {
 public:
  static bool isSupport();
  static std::string getPushToken();  ///< empty when there is none
  static bool hasPushToken();         ///< also the empty one of a phone that gave none
  /// Asks the phone, unless it has answered before.
  static void registerToken(runtime::Later<void(const std::string&)> callback);
  /// The next registration asks the device for a token again.
  static void resetPushToken();
};

}  // namespace yolkmote
