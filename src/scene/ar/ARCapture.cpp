// The camera's photos and films.
#include "common/ads/BannerAdvertisingManager.h"
#include "engine/Engine.h"
#include "engine/sound/SoundEffectConstants.h"
#include "engine/sound/SoundManager.h"
#include "platform/runtime/Device.h"
#include "scene/ar/ARCapturedDialog.h"
#include "scene/ar/ARScene.h"
#include "scene/ar/ARScreenRecordConfirmDialog.h"
#include "ui/kit/Tell.h"
#include "ui/share/SnsShareDialog.h"
#include "util/Logger.h"

namespace yolkmote {

/// Tells the player so, when nobody is in the picture.
bool ARScene::needsYolkmote() {
  if (palette_->getCurrentPlacedNum() > 0) return false;
  tell(uiText("%ar.notCapture.notPlacedYolkmote"), "", {},
       VISIBLE_ON_LOWER_SPRITE_WITH_LOWER_ABILITY);
  return true;
}

// ---- photos --------------------------------------------------------------------------------

void ARScene::capture() {
  if (needsYolkmote()) return;
  setSelectedYolkmote(nullptr);
  constexpr bool RESTORE_DISABLED = false;  // every texture outlasts a lost context
  Logger::info("triggered AR Capture os : {}, restoreDisabled:{}, mem : {}, RegistrantCount:{}",
               phone::current()->operatingSystem(), RESTORE_DISABLED,
               static_cast<int32_t>(runtime::device::totalMemory() / 1024),
               quorral::Texture::liveCount());
  SoundManager::playEffect(SoundEffectConstants::BUTTON_SHARE_SCREENSHOT);
  const Later<void(bool)> returned = guard(this, [this](bool goesHome) {
    if (goesHome) return finishCamera();
    phase_ = LIVE;
    guideTo(std::nullopt);
    camera_.ar.resume();
  });
  capturing_.begin("ar.capture.failed");
  camera_.ar.captureRequest(guard(&capturing_, [this, returned](const Ptr<runtime::Bitmap>& still,
                                                                int32_t rotation, bool isUpright) {
    if (!capturing_.end()) return;
    camera_.ar.pause();
    phase_ = CAPTURED;
    ARCapturedDialog::show(processCapturedComposition(still, rotation, isUpright), returned);
  }));
}

Ptr<runtime::Bitmap> ARScene::processCapturedComposition(const Ptr<runtime::Bitmap>& still,
                                                         int32_t rotation, bool isUpright) {
  const auto ground = isUpright
                          ? std::make_shared<quorral::Image>(quorral::Texture::fromBitmap(still))
                          : uprightImage(still, rotation, camera_.isFacing);
  lighting_->setFilter(*ground);
  const quorral::Rectangle size = ground->bounds();
  const double shift = 0.5 - camera_.middle().x;
  return composePhoto(ground, *models_, size.width / Engine::sceneWidth(),
                      [&](const DisplayObject& button) -> std::optional<quorral::Point> {
                        const YolkmoteView& view = *viewOf(button);
                        if (view.isParked()) return std::nullopt;
                        return quorral::Point{size.width * (view.screenRates().x + shift),
                                              size.height * view.screenRates().y};
                      });
}

// ---- films ---------------------------------------------------------------------------------

void ARScene::confirmScreenRecord() {
  if (needsYolkmote()) return;
  ARScreenRecordConfirmDialog::show(guard(this, [this](bool record) {
    if (record) startScreenRecord();
  }));
}

void ARScene::startScreenRecord() {
  changeScreenRecordingUI(true);
  if (!camera_.ar.isSupportedScreenRecording()) {
    return tell(uiText("%ar.screenRecord.msg.invalid." + Engine::getPlatform()), "", {},
                VISIBLE_NONE);
  }
  setSelectedYolkmote(nullptr);
  BannerAdvertisingManager::hideAllBanner();
  camera_.ar.startScreenRecording(guard(this, [this](const std::string& path, bool canceled) {
    finishedScreenRecord(path, canceled);
  }));
}

void ARScene::stopScreenRecord() {
  if (!camera_.isRecording) return;
  camera_.ar.stopScreenRecording();
  changeScreenRecordingUI(false);
}

void ARScene::finishedScreenRecord(const std::string& path, bool canceled) {
  if (camera_.isRecording) changeScreenRecordingUI(false);
  if (canceled) {
    // The back key may have ended it, and gave itself up for the share dialog to bring back.
    if (Engine::isTopScene(this)) Engine::setHardwareBackKeyFunction(currentBackButtonCallback);
    return;
  }
  Engine::showLoading(classKey<ARScene>());
  after(2, [path] {
    SnsShareDialog::showShareVideo(path, YolkmoteConstants::SHARE_AR_VIDEO, true);
    Engine::hideLoading(classKey<ARScene>());
  });
}

/// While it is on, the stop button is the only control.
void ARScene::changeScreenRecordingUI(bool on) {
  camera_.isRecording = on;
  TweenAnimator::finishItself(part("uiLayer"));
  for (const auto& control : part<quorral::Sprite>("uiLayer")->children()) control->setVisible(!on);
  setShown(PALETTE, false);
  setShown(LIGHTING, false);
  setShown("stopRecordBtn", true);
  if (on) {
    tracking_->setVisibleTargetMarker(false);
    play("uiLayer", "recordOn");
  } else {
    BannerAdvertisingManager::showBannerAds();
    play("uiLayer", "recordOff", guard(this, [this] { setShown("stopRecordBtn", false); }));
  }
  camera_.ar.adjustCameraImage(camera_.isFacing);
  moveGuideArrow();
}

}  // namespace yolkmote
