#include "common/PushNotificationManager.h"

#include <optional>

#include "common/NativeExtensions.h"
#include "engine/Engine.h"

namespace yolkmote {

namespace {
std::optional<std::string> pushToken;
}

bool PushNotificationManager::isSupport() {
  return Engine::isMobilePlatform();
}
bool PushNotificationManager::hasPushToken() {
  return pushToken.has_value();
}

void PushNotificationManager::registerToken(runtime::Later<void(const std::string&)> callback) {
  if (pushToken) return callback(*pushToken);
  NativeExtensions::registerPushNotificationForAndroid(always([callback](const std::string& token) {
    pushToken = token;
    callback(token);
  }));
}

void PushNotificationManager::resetPushToken() {
  pushToken.reset();
}

}  // namespace yolkmote
