#pragma once

namespace yolkmote {

class PushNotificationManager {
 public:
  static bool isSupport();
  /// The next registration asks the device for a token again.
  static void resetPushToken();
};

}  // namespace yolkmote
