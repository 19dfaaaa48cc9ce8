#include "ui/ads/VideoAdConfirmDialog.h"

#include "common/ads/BannerAdvertisingManager.h"
#include "common/ads/VideoAdvertisingManager.h"
#include "data/GameSetting.h"
#include "data/TimeZoneUtil.h"
#include "data/compati/TuvServletConstants.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "engine/Engine.h"
#include "engine/sound/SoundEffectConstants.h"
#include "engine/sound/SoundManager.h"
#include "net/HttpConnector.h"
#include "net/PacketUtil.h"
#include "platform/runtime/Window.h"
#include "util/Logger.h"
#include "vorel/display/SpineModel.h"

namespace yolkmote {

namespace {

using Videos = VideoAdvertisingManager;

constexpr const char* UPRIGHT = "default";

/// A film may leave the screen turned: Tapjoy's has done so by now, the others may do it later.
void fixOrientation(int32_t medium) {
  runtime::Window& window = quorral::Display::current().window();
  if (medium == Videos::ADS_VIDEO_TAPJOY) {
    if (window.orientation() != UPRIGHT) window.setOrientation(UPRIGHT);
    return;
  }
  window.onOrientation = [](const std::string& orientation) {
    if (orientation == UPRIGHT) return;
    runtime::Window& turned = quorral::Display::current().window();
    turned.onOrientation = nullptr;
    turned.setOrientation(UPRIGHT);
  };
}

void countPriorityVideo() {
  LocalData& settings = *DataStorage::getLocalData();
  if (++settings.showedPriorityVideoCount >= GameSetting::getRule().priorityMaxVideoCount)
    settings.setPriorityDate();
}

}  // namespace

void VideoAdConfirmDialog::show(const std::string& type, const std::string& title,
                                const std::string& message, const std::string& caution,
                                Later<void(int32_t)> callback, int32_t rest,
                                int32_t residentMenuState,
                                Later<void(int32_t)> startCloseCallback) {
  push<VideoAdConfirmDialog>(Offer{type, title, message, caution, rest}, residentMenuState,
                             std::move(callback), std::move(startCloseCallback));
}

VideoAdConfirmDialog::VideoAdConfirmDialog(Offer offer, int32_t residentMenuState,
                                           Later<void(int32_t)> callback,
                                           Later<void(int32_t)> startCloseCallback)
    : ModalScene({.layout = "VideoAdConfirmDialog",
                  .menu = residentMenuState,
                  .sound = SoundEffectConstants::DIALOG_LUCKY_CHANCE},
                 std::move(callback)),
      offer_(std::move(offer)),
      startCloseCallback_(std::move(startCloseCallback)) {
  if (!Videos::isSetuped()) Videos::setup(false);
}

// ---- the offer -----------------------------------------------------------------------------

void VideoAdConfirmDialog::layoutBuilt(const BuildResult&) {
  hideUntilRatesAreCurrent();
  const bool isBonus = offer_.rest > 0;
  const std::string group = isBonus ? "bonusGroup" : "otherGroup";
  setShown("bonusGroup", isBonus);
  setShown("otherGroup", !isBonus);
  setText("title", offer_.title);
  setText(group + ".message", offer_.message);
  setText(group + ".caution", offer_.caution);
  if (isBonus) setText("rest", uiText("videoAdConfirm.zadevov.rest", offer_.rest));
  for (const char* button : {"btn_ok", "btn_cancel"}) play(button, "ios");
  onTap("btn_ok", [this] { startVideo(); });
  backOnTap("btn_cancel");
  updateScenes();
}

void VideoAdConfirmDialog::hideUntilRatesAreCurrent() {
  displaySprite->setAlpha(0);
  displaySprite->setTouchable(false);
  HttpConnector::main().sendRequest(PacketUtil::create(TuvServletConstants::GENERAL_GET_VIDEO_RATE),
                                    guard(this, [this](const Value& rates) {
                                      DataStorage::getLocalData()->setVideoAdsRate(rates.asText());
                                      displaySprite->setAlpha(1);
                                      displaySprite->setTouchable(true);
                                      Engine::hideLoading(classKey<VideoAdConfirmDialog>());
                                    }));
}

void VideoAdConfirmDialog::transitionOpenFinished() {
  if (!displaySprite->touchable()) Engine::showLoading(classKey<VideoAdConfirmDialog>());
  const auto model = part<vorel::SpineModel>("spineModel");
  model->show();
  model->changeAnimation(offer_.type);
  model->appendAnimation(offer_.type + "_loop");
  ModalScene::transitionOpenFinished();
}

// ---- the film ------------------------------------------------------------------------------

void VideoAdConfirmDialog::startVideo() {
  BannerAdvertisingManager::visibleBanner(false);
  SoundManager::pauseInApp();
  hasHiddenBanner_ = hasPausedSound_ = true;
  videoShowingSec_ = TimeZoneUtil::epochMillisToOffsetSecs();
  // Before asking: when nothing can play, the message that says so releases the lock.
  Engine::lockTouchInput(VIDEO_OFFER_LOCK);
  Videos::showVideoAds(
      guard(this, [this](int32_t medium, bool skipped) { videoFinished(medium, skipped); }));
}

/// The lock doesn't outlast a message about the connection, but the wait does. And nobody declines
/// what he can't see yet.
bool VideoAdConfirmDialog::isBusy() const {
  return Videos::isStarting() || (displaySprite && !displaySprite->touchable());
}

void VideoAdConfirmDialog::advanceTime(double seconds) {
  ModalScene::advanceTime(seconds);
  if (!videoShowingSec_ || Videos::currentVideoID() == Videos::ADS_VIDEO_NONE) return;
  const int32_t passed = TimeZoneUtil::epochMillisToOffsetSecs() - *videoShowingSec_;
  if (passed <= GameSetting::getRule().videoTraceErrorSec) return;
  videoShowingSec_.reset();
  Logger::warn("Time has passed too much from revival of an Video : {}", Videos::currentVideoID());
}

void VideoAdConfirmDialog::videoFinished(int32_t medium, bool skipped) {
  videoShowingSec_.reset();
  if (Videos::isPriority()) countPriorityVideo();
  Videos::resetCurrentVideoID();
  Engine::unlockTouchInput(VIDEO_OFFER_LOCK);
  if (skipped) {
    showBannerAgain();
    return fixOrientation(medium);
  }
  watchedMedium_ = medium;
  if (!isFocusLost_) close(RESULT_POSITIVE);
}

void VideoAdConfirmDialog::focusGainedFinish() {
  isFocusLost_ = false;
  if (watchedMedium_) close(RESULT_POSITIVE);
}

// ---- leaving -------------------------------------------------------------------------------

void VideoAdConfirmDialog::resumeSound() {
  if (std::exchange(hasPausedSound_, false)) SoundManager::resumeInApp();
}

void VideoAdConfirmDialog::showBannerAgain() {
  if (std::exchange(hasHiddenBanner_, false)) BannerAdvertisingManager::visibleBanner(true);
}

void VideoAdConfirmDialog::closing() {
  resumeSound();
  std::exchange(startCloseCallback_, {})(watchedMedium_ ? RESULT_POSITIVE : RESULT_NEGATIVE);
}

void VideoAdConfirmDialog::dispose() {
  if (isDisposed()) return;
  startCloseCallback_ = {};
  Videos::cancel();
  resumeSound();
  showBannerAgain();
  if (watchedMedium_) fixOrientation(*watchedMedium_);
  ModalScene::dispose();
}

}  // namespace yolkmote
