#include "common/NativeExtensions.h"
#include "common/YolkmoteUtil.h"
#include "common/ads/OfferwallPoints.h"
#include "data/GameSetting.h"
#include "data/TimeZoneUtil.h"
#include "data/compati/TuvServletConstants.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/Receipts.h"
#include "net/HttpConnector.h"
#include "net/PacketUtil.h"
#include "scene/title/TitleScene.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"

/// How the title logs in and builds the player's record.
namespace yolkmote {

void TitleScene::processLogin(Later<void()> callback) {
  Engine::showLoading();
  const Later<void(int32_t)> loggedIn = guard(this, [this, callback](int32_t serverVersion) {
    const Later<void()> next = guard(this, [this, callback] {
      if (YolkmoteUtil::isOffered(Engine::getLocale())) return sendInitAtLogin(callback);
      Engine::hideLoading();
      chooseLanguage(false);
    });
    if (serverVersion == GameSetting::def().version) return next();
    Engine::showLoading();
    GameSetting::setupForVersion(serverVersion, next);
  });
  NativeExtensions::getNativeIdfv(always([loggedIn](const std::string& deviceId) {
    DataStorage::getLocalData()->tempIdfv = deviceId;
    HttpConnector::main().login(loggedIn, deviceId);
  }));
}

void TitleScene::sendInitAtLogin(const Later<void()>& callback) {
  const int32_t now = TimeZoneUtil::epochMillisToOffsetSecs();
  HttpConnector::main().sendRequest(
      PacketUtil::createWithIntAndArrayObject(TuvServletConstants::GENERAL_INIT_AT_LOGIN, {now},
                                              Engine::getLocale()),
      always([callback](const Value& answer) {
        HttpConnector::main().applyLogin(answer, true);
        startServices();
        callback();
      }));
}

void TitleScene::startServices() {
  NativeExtensions::prepareAndroidBilling();
  if (player().isCompletedTutorial()) Engine::checkPushToken();
  Engine::procAppsFlyer();
  offerwallPoints::claim();
  NativeExtensions::setupAppPurchase(always([](int32_t code, const std::string& receipt) {
    if (code == NativeExtensions::STARTED) receipts::keep(receipt);
  }));
}

}  // namespace yolkmote
