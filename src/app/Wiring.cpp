#include "app/Wiring.h"

#include "app/MainScreens.h"
#include "common/NativeExtensions.h"
#include "common/PushNotificationManager.h"
#include "common/ads/HouseAd.h"
#include "common/ads/OfferwallPoints.h"
#include "common/social/FacebookManager.h"
#include "common/social/TwitterManager.h"
#include "data/DataHooks.h"
#include "data/GameSetting.h"
#include "data/compati/Constants.h"
#include "data/compati/UserData.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/sound/SoundManager.h"
#include "extensions/SoundPoolExt.h"
#include "net/HttpConnector.h"
#include "net/PacketUtil.h"
#include "platform/runtime/Device.h"
#include "scene/home/HomeScene.h"
#include "scene/opening/OpeningScene.h"
#include "scene/title/TitleScene.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/dialogs/WebViewDialog.h"
#include "ui/kit/GoTo.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"
#include "util/Logger.h"

namespace yolkmote {

namespace {

void showPlayer() {
  ResidentMenuUI_Yolkmote::updateUserInfo();
  ResidentMenuUI_Yolkmote::initUpperPart();
  offerwallPoints::playerReloaded();
}

void updateMasterData(int32_t version, Later<void()> callback) {
  if (version == GameSetting::def().version) return callback();
  const LockKey key = "newer master data";
  Engine::showLoading(key);
  GameSetting::setupForVersion(version, always([key, callback] {
                                 Engine::hideLoading(key);
                                 callback();
                               }));
}

/// Advertisements are another matter in Japan.
void setCountryCode(int32_t code) {
  const bool wasInJapan = Engine::isJapanIp();
  Engine::setCountryCode(code);
  if (wasInJapan != Engine::isJapanIp()) ResidentMenuUI_Yolkmote::changeBannerBGLayout();
}

/// It waits only while the player stays at home.
void forgetHiddenCreature(const BaseScene& next) {
  if (!dynamic_cast<const HomeScene*>(&next)) player().hideYolkoId = 0;
}

void loadSnsPictures() {
  const UserData& data = *UserDataWrapper::data();
  const LocalData& settings = *DataStorage::getLocalData();
  if (!data.snsTwitterUid.empty() && !settings.getSnsImageTexture(TuvConstants::SNS_TWITTER))
    TwitterManager::loadMyProfileImage();
  if (!data.snsFacebookUid.empty() && !settings.getSnsImageTexture(TuvConstants::SNS_FACEBOOK))
    FacebookManager::loadProfileImage(data.snsFacebookUid);
}

void wireData() {
  DataHooks& hooks = dataHooks();
  hooks.masterDataReplaced = ResidentMenuUI_Yolkmote::update;
  hooks.playerLoaded = loadSnsPictures;
  hooks.moneyChanged = [] { ResidentMenuUI_Yolkmote::updateMoney(); };
  hooks.metalChanged = [] { ResidentMenuUI_Yolkmote::updateMetal(); };
  hooks.askForUiid = [](Later<void(const std::string&)> callback, int32_t retryMax) {
    HttpConnector::main().generateUiid(std::move(callback), retryMax);
  };
  hooks.forgetPushToken = [] {
    if (PushNotificationManager::isSupport()) PushNotificationManager::resetPushToken();
  };
  hooks.isBannerEnabled = NativeExtensions::isEnableBannerByPlatformVersion;
}

ConnectorHooks connectorHooks() {
  ConnectorHooks hooks;
  hooks.showMessage = [](int32_t type, const std::string& message, Later<void(int32_t)> callback) {
    MessageDialog::show(type, message, std::move(callback));
  };
  hooks.showMaintenance = [](Later<void()> callback) {
    WebViewDialog::showMaintenance(always([callback](int32_t) { callback(); }));
  };
  hooks.openInBrowser = runtime::device::openInBrowser;
  hooks.hideLoading = [] { Engine::hideLoading(); };
  hooks.hideAllLoading = Engine::hideLoadingForce;
  hooks.isInputLocked = Engine::hasLocks;
  hooks.lockInput = [](bool locks) {
    const LockKey key = classKey<HttpConnector>();
    locks ? Engine::showLoading(key) : Engine::hideLoading(key);
  };
  hooks.isSuspended = Engine::isSuspended;
  hooks.resetAfterError = Engine::procErrorOccurred;
  hooks.recover = Engine::recoverScene;
  hooks.isBeforeHome = [] {
    return Engine::containsSceneStack<TitleScene>() || Engine::containsSceneStack<OpeningScene>();
  };
  hooks.returnHome = goHome;
  hooks.playerReloaded = showPlayer;
  hooks.setCountryCode = setCountryCode;
  hooks.getDeviceId = NativeExtensions::getNativeIdfv;
  hooks.setServerTimeOffset = Engine::setServerTimeOffsetSec;
  hooks.updateMasterData = updateMasterData;
  return hooks;
}

}  // namespace

void wireGame() {
  setMainScreens(mainScreenOf);
  wireData();
  HttpConnector::main().setHooks(connectorHooks());
  PacketUtil::alsoSend(houseAd::takeShows);
  Engine::setSwitchObserver(always([](const BaseScene& next) {
    forgetHiddenCreature(next);
    FacebookManager::abandon();
  }));
  SoundManager::offerSoundPool([] { return std::make_shared<SoundPoolExt>(); });
  Logger::setPost(HttpConnector::sendTraceLog);
  Logger::setUid([] { return player().getUid(); });
}

}  // namespace yolkmote
