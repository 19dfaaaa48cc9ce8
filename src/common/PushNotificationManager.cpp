#include "common/PushNotificationManager.h"

#include "engine/Engine.h"

namespace yolkmote {

bool PushNotificationManager::isSupport() {
  return Engine::isMobilePlatform();
}
void PushNotificationManager::resetPushToken() {}

}  // namespace yolkmote
