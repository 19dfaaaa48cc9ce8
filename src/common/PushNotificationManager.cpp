#include "common/PushNotificationManager.h"

#include <optional>

#include "common/NativeExtensions.h"
#include "engine/Engine.h"
#include "platform/phone/Phone.h"
#include "platform/runtime/Shutdown.h"

namespace yolkmote {

namespace {
constexpr double PATIENCE = 2;  ///< seconds
std::optional<std::string> pushToken;
}  // namespace

bool PushNotificationManager::isSupport() {
  return Engine::isMobilePlatform();
}
std::string PushNotificationManager::getPushToken() {
  return pushToken.value_or("");
}
bool PushNotificationManager::hasPushToken() {
  return pushToken.has_value();
}
void PushNotificationManager::resetPushToken() {
  pushToken.reset();
}

void PushNotificationManager::registerToken(Later<void(const std::string&)> callback) {
  if (!isSupport()) return;
  if (pushToken && !pushToken->empty()) return callback(std::string(*pushToken));
  const auto isAnswered = std::make_shared<bool>(false);
  const Later<void(const std::string&)> answer =
      always([callback, isAnswered](const std::string& token) {
        if (std::exchange(*isAnswered, true)) return;
        pushToken = token;
        runtime::atShutdown(resetPushToken);
        callback(token);
      });
  quorral::Display::current().juggler().delayCall(always([answer] { answer(""); }), PATIENCE);
  if (Engine::isAndroidPlatform()) {
    NativeExtensions::registerPushNotificationForAndroid(answer);
  } else if (const auto& phone = phone::current()) {
    phone->subscribeToNotices(answer);
  }
}

}  // namespace yolkmote
