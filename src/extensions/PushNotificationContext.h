#pragma once

#include <map>
#include <string>
#include <vector>

#include "extensions/PushNotificationEvent.h"
#include "platform/phone/Phone.h"
#include "platform/quorral/events/EventDispatcher.h"

namespace yolkmote {

using runtime::Later;

/// Notices on Android, and what else the game asks of that system. Sends PushNotificationEvents.
class PushNotificationContext : public quorral::EventDispatcher {
 public:
  /// Stands for an id that the phone doesn't tell.
  static const std::string NO_ID;

  /// Throws phone::MissingExtension.
  PushNotificationContext();

  // Each callback is called once, when the phone has answered.
  /// The token by which the phone is reached; never called while the phone gives none.
  void registerToken(Later<void(const std::string&)> callback);
  void getAdvertisingId(Later<void(const std::string&)> callback);
  void getPushEnable(Later<void(bool)> callback);  ///< whether the player lets notices through

  /// Keeps the phone from falling asleep.
  void setKeepScreenFlag(bool on);

  /// Hears whenever the player comes by a notice.
  void setNotifiedCallBack(const quorral::Listener& listener) {
    addEventListener(PushNotificationEvent::COMING_FROM_NOTIFICATION_EVENT, listener);
  }

 private:
  using Answer = Later<void(const std::string&)>;
  void ask(const char* function, const char* eventType, Answer callback);
  void onStatus(const std::string& code, const std::string& level);

  std::unique_ptr<phone::NativeContext> context_;
  std::map<std::string, std::vector<Answer>> waiting_;  ///< by the type of the event
};

}  // namespace yolkmote
