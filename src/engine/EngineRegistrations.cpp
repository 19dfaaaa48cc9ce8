#include "common/NativeExtensions.h"
#include "common/PushNotificationManager.h"
#include "data/compati/TuvServletConstants.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "engine/Engine.h"
#include "net/HttpConnector.h"
#include "net/PacketUtil.h"

/// Ids that the phone's services gave this device, and that the server has to know.
namespace yolkmote {

namespace {

/// Tells the server, and remembers what it has taken.
void tellServer(int32_t type, const std::string& id,
                void (LocalData::*remember)(const std::string&), const Later<void()>& callback) {
  HttpConnector::main().sendRequest(PacketUtil::createWithObject(type, id),
                                    always([=](const Value& answer) {
                                      if (answer.isList()) {
                                        (*DataStorage::getLocalData().*remember)(id);
                                        DataStorage::saveLocalData();
                                      }
                                      callback();
                                    }));
}

}  // namespace

void Engine::checkPushToken(Later<void()> callback) {
  if (!PushNotificationManager::isSupport() || PushNotificationManager::hasPushToken())
    return callback();
  PushNotificationManager::registerToken(always([callback](const std::string& token) {
    const bool isKnown = !token.empty() && DataStorage::getLocalData()->checkSamePushToken(token);
    if (isKnown) return callback();
    // As long as the server doesn't have the token, every check begins anew.
    PushNotificationManager::resetPushToken();
    if (token.empty()) return callback();
    tellServer(TuvServletConstants::GENERAL_PUSH_TOKEN, token, &LocalData::setPushToken, callback);
  }));
}

void Engine::procAppsFlyer(Later<void()> callback) {
  const std::string id = NativeExtensions::getAppsFlyerUid();
  if (id.empty() || id == DataStorage::getLocalData()->getAppsFlyerUid()) return callback();
  tellServer(TuvServletConstants::GENERAL_APPSFLYER_UID, id, &LocalData::setAppsFlyerUid, callback);
}

}  // namespace yolkmote
