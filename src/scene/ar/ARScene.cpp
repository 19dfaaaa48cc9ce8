#include "scene/ar/ARScene.h"

#include "common/NativeExtensions.h"
#include "common/ads/BannerAdvertisingManager.h"
#include "data/GameSetting.h"
#include "data/compati/ItemParam.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "net/PacketUtil.h"
#include "scene/ar/ARCapturedDialog.h"
#include "ui/guide/GuideTalkPanel.h"
#include "ui/kit/GoTo.h"
#include "ui/kit/OnTouch.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"
#include "ui/share/SnsShareDialog.h"
#include "vorel/display/ToggleButton.h"

namespace yolkmote {

namespace {

constexpr int32_t NOTICE = NoticeFlagData::NOTICE_AR_CAMERA_INTRO;
constexpr double SWITCH_SECS = 1;  ///< in the dark, before and after the other camera starts
constexpr const char *SHUTTER = "captureBtn", *PALETTE_BUTTON = "yolkmoteListBtn";

bool storedARMode() {
  return DataStorage::getLocalData()->isARMode();
}

}  // namespace

ARScene::ARScene() : Screen("ARLayout"), camera_{.ar = *NativeExtensions::AR()} {}

void ARScene::dispose() {
  if (isDisposed()) return;
  if (NativeExtensions::AR()) finishCamera();
  capturing_.end();
  views_.clear();
  palette_.reset();
  ResidentMenuUI_Yolkmote::setSkipUnchangedFrames(true);
  ResidentMenuUI_Yolkmote::setSceneFrameRate(Engine::REQUESTED_FRAMERATE);
  Screen::dispose();
}

// ---- coming --------------------------------------------------------------------------------

void ARScene::addTasks() {
  loadTemplate("_ARYolkmote",
               guard(this, [this](Ptr<SpriteExtractor> made) { yolkmoteTemplate_ = made; }));
  loadTemplate("_TouchText",
               guard(this, [this](Ptr<SpriteExtractor> made) { touchWordTemplate_ = made; }));
  fetch(PacketUtil::create(TuvServletConstants::PACKET_GET_SHARE_BONUS_PARAM),
        guard(this,
              [this](const Value& answer) { shareBonusItem_ = answer.at(0).maybe<ItemParam>(); }));
  queue->addTask(
      guard(this, [this] { camera_.ar.initAR(always([task = queue] { task->taskDone(); })); }));
}

void ARScene::layoutBuilt(const BuildResult&) {
  camera_.image = part<quorral::Image>("cameraImage");
  models_ = part<quorral::Sprite>("yolkmoteContainer");
  lighting_.emplace(part<quorral::Sprite>(LIGHTING));
  lighting_->setFilter(*camera_.image);
  tracking_.emplace(camera_, part<quorral::Sprite3D>("targetMarker"),
                    [this] { autoResetRecognizer(); });
  editUI_.emplace(
      *this, EditUI::Insets{.remove = 30, .handles = EditUI::CTRL_BTN_OFFSET},
      [this] {
        if (selected_) removeYolkmote(*selected_);
      },
      [this](const EditUI::Pull& pull) {
        if (selected_) selected_->pull(pull);
      });
  palette_.emplace(
      *this, PALETTE, Capacity{ARExpansionGoodsDef::TYPE_PLACE_YOLKMOTE}, [this](int32_t id) {
        if (!isPlaceableYolkmote()) return;
        createYolkmote(id, guard(this, [this] {
                         hidePanel(PALETTE, guard(this, [this] { resumeTalk(ARROW_AT_TILE); }));
                       }));
      });
  palette_->onTap("resetBtn", [this] {
    resetPlacedYolkmote();
    palette_->tellReset();
  });
  part<vorel::ToggleButton>("toggle")->setIsSelected(true);

  onTouch(camera_.image, quorral::TouchPhase::ENDED, [this] {
    hidePanel(PALETTE);
    hidePanel(LIGHTING);
    tracking_->setVisibleTargetMarker(false);
    setSelectedYolkmote(nullptr);
  });
  onTap(PALETTE_BUTTON, [this] { togglePalette(); });
  onTap("lightingBtn", [this] { toggleLighting(); });
  onTap("changeCameraBtn", [this] { changeCamera(); });
  onTap("arOnOffBtn", [this] {
    switchARMode(!camera_.isRecognizing);
    DataStorage::getLocalData()->setARMode(camera_.isRecognizing);
    DataStorage::saveLocalData();
  });
  onTap(SHUTTER, [this] { capture(); });
  onTap("startRecordBtn", [this] { confirmScreenRecord(); });
  onTap("stopRecordBtn", [this] { stopScreenRecord(); });
  onTap("homeBtn", [this] { leave(); });
}

void ARScene::ready() {
  camera_.ar.start(camera_.image);
  camera_.ar.resetRecognizer();
  tracking_->setVisibleTargetMarker(true);
  tracking_->setup();
}

void ARScene::addedToContainer() {
  phase_ = LIVE;
  showResidentMenuUI(0);
  ResidentMenuUI_Yolkmote::setSkipUnchangedFrames(false);
  if (!storedARMode()) switchARMode(false);
  setBackButtonCallback(guard(this, [this] { backButtonCallback(); }));
  juggler->repeatCall(guard(this, [this] { sortByDepth(); }), 1);
  juggler->repeatCall(guard(this,
                            [this] {
                              if (tracking_->isTracking()) bringBackParked();
                            }),
                      0.3);
}

void ARScene::transitionOpenFinished() {
  const Later<void()> begin = guard(this, [this] {
    awaitsFirstDrop_ = true;
    processNoticeTutorial(NOTICE,
                          guard(this, [this](int32_t index) { noticeTutorialAction(index); }),
                          guard(this, [this](int32_t index) { return getGuideArrowPos(index); }));
  });
  if (!shareBonusItem_) return begin();
  SnsShareDialog::showShareBonus(shareBonusItem_, uiText("ar.shareRecommend.msg"), begin);
}

void ARScene::advanceTime(double seconds) {
  Screen::advanceTime(seconds);
  if (phase_ != LIVE) return;
  if (const ARParam* frame = camera_.ar.update()) updateYolkmotes(*frame);
}

void ARScene::focusLost() {
  if (phase_ == CAPTURED) return;
  if (camera_.isRecording && !camera_.ar.isIgnorePause()) stopScreenRecord();
  camera_.ar.pause();
}

void ARScene::focusGainedFinish() {
  if (phase_ != CAPTURED) camera_.ar.resume();
}

// ---- panels --------------------------------------------------------------------------------

void ARScene::showPanel(const char* panel, const std::string& tween) {
  play(panel, tween, guard(this, [this] { moveGuideArrow(); }));
  setShown(panel, true);
}

void ARScene::hidePanel(const char* panel, Later<void()> hidden) {
  if (!isShow(panel)) return hidden();
  play(panel, "hide", guard(this, [this, panel, hidden] {
         setShown(panel, false);
         hidden();
         moveGuideArrow();
       }));
}

void ARScene::togglePalette() {
  hidePanel(LIGHTING);
  isShow(PALETTE) ? hidePanel(PALETTE) : showPanel(PALETTE, "showYolkmoteList");
  tracking_->setVisibleTargetMarker(camera_.isRecognizing && !camera_.isFacing);
  resumeTalk(ARROW_AT_PALETTE);
}

void ARScene::toggleLighting() {
  if (isShow(LIGHTING)) return hidePanel(LIGHTING);
  if (!isShow(PALETTE)) return showPanel(LIGHTING, "showLighting");
  hidePanel(PALETTE, guard(this, [this] {
              tracking_->setVisibleTargetMarker(false);
              showPanel(LIGHTING, "showLighting");
            }));
}

// ---- the camera ----------------------------------------------------------------------------

void ARScene::switchARMode(bool on) {
  camera_.isRecognizing = on;
  part<vorel::ToggleButton>("toggle")->setIsSelected(on);
  camera_.ar.toggleRecognizer(on);
  tracking_->setVisibleTargetMarker(on && isShow(PALETTE));
  if (on) return tracking_->setup();
  tracking_->forgetLoss();
  bringBackParked();
}

void ARScene::changeCamera() {
  Engine::lockTouchInput(classKey<ARScene>());
  Engine::closeTransition(guard(this,
                                [this] {
                                  BannerAdvertisingManager::hideAllBanner();
                                  after(SWITCH_SECS, [this] { turnCameraAround(); });
                                }),
                          TransitionEffect::TYPE_FADE);
}

void ARScene::turnCameraAround() {
  if (phase_ == OFF) return;  // left behind the curtain
  resetPlacedYolkmote();
  tracking_->reset();
  camera_.isFacing = !camera_.isFacing;
  camera_.ar.changeCamera(camera_.isFacing);
  setEnabled("arOnOffBtn", !camera_.isFacing);  // the scene behind the player is never recognized
  tracking_->setup();
  const bool recognizes = !camera_.isFacing && storedARMode();
  if (recognizes != camera_.isRecognizing) switchARMode(recognizes);
  after(SWITCH_SECS, [] {
    Engine::openTransition(always([] { Engine::unlockTouchInput(classKey<ARScene>()); }),
                           TransitionEffect::TYPE_FADE);
    BannerAdvertisingManager::showBannerAds();
  });
}

// ---- going ---------------------------------------------------------------------------------

void ARScene::backButtonCallback() {
  if (camera_.isRecording) {
    Engine::setHardwareBackKeyFunction({});
    return stopScreenRecord();
  }
  if (isShow(PALETTE)) return hidePanel(PALETTE);
  if (isShow(LIGHTING)) return hidePanel(LIGHTING);
  leave();
}

void ARScene::finishCamera() {
  if (std::exchange(phase_, OFF) == OFF) return;
  resetPlacedYolkmote();
  if (tracking_) tracking_->reset();
  camera_.ar.finish();
}

void ARScene::leave() {
  finishCamera();
  setTouchable(false);
  goTo(STATE_HOME, {.keepsGuide = !player().isCompletedTutorial()});
}

// ---- the guide -----------------------------------------------------------------------------

void ARScene::resumeTalk(CameraArrow done) {
  const auto guide = Engine::getGuideTalkPanel();
  if (guide && guide->waitsFor(done)) resumeNoticeTutorial(NOTICE);
}

void ARScene::noticeTutorialAction(int32_t index) {
  switch (index) {
    case 0:
      guideTo(std::nullopt);
      return continueTutorialAfterTalk(
          *this, guard(this, [this](int32_t next) { noticeTutorialAction(next); }), {});
    case 1:
      return guideTo("homeBtn");
    case 2:
      return guideTo(PALETTE_BUTTON);
    case 3:
      return guideTo("");
    case 4:
      return guideTo(SHUTTER);
  }
}

/// A tile comes and goes with the palette.
void ARScene::moveGuideArrow() {
  if (const auto guide = Engine::getGuideTalkPanel()) guide->followTarget();
}

/// Only that button works from now on, none for an empty name, and all without one.
void ARScene::guideTo(std::optional<std::string> button) {
  guidedTo_ = std::move(button);
  updateButtons();
}

/// With nobody in the picture the palette works in any case: the shutter wants somebody. And while
/// the guide waits for somebody to be placed, but nobody is left, the way home does.
void ARScene::updateButtons() {
  for (const char* button : {"homeBtn", SHUTTER, PALETTE_BUTTON, "lightingBtn", "changeCameraBtn"})
    part(button)->setTouchable(!guidedTo_ || guidedTo_ == button);
  if (views_.empty()) part(PALETTE_BUTTON)->setTouchable(true);
  const bool waitsForSomebody = views_.empty() || guidedTo_ != SHUTTER;
  if (waitsForSomebody && !palette_->hasOneLeft()) part("homeBtn")->setTouchable(true);
}

GuidePlace ARScene::getGuideArrowPos(int32_t index) const {
  switch (index) {
    case ARROW_AT_PALETTE:
      return placeOf(PALETTE_BUTTON);
    case ARROW_AT_TILE:
      return isShow(PALETTE) ? palette_->placeOfFirstTile() : placeOf(PALETTE_BUTTON);
    case ARROW_AT_SHUTTER:
      return placeOf(SHUTTER);
    case ARROW_AT_HOME:
      return placeOf("homeBtn");
    default:
      return std::nullopt;
  }
}

}  // namespace yolkmote
