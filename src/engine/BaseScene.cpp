#include "engine/BaseScene.h"

#include "data/player/EventPart.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/motion/TweenAnimator.h"
#include "quorralbuilder/engine/UIBuilder.h"
#include "ui/guide/GuideTalkPanel.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"
#include "util/Logger.h"

namespace yolkmote {

BaseScene::BaseScene(Type type) : type(type) {
  setBackButtonCallback({});
  setRoomButtonCallback({});
  addEventListener(Engine::ADDED_SCENE_TO_CONTAINER, [this] { addedToContainer(); });
  // The events are named after the effect's own halves, the hooks after what happened on screen.
  addEventListener(Engine::FINISHED_TRANSITION_EFFECT_OPEN, [this] { transitionCloseFinished(); });
  addEventListener(Engine::FINISHED_TRANSITION_EFFECT_CLOSE, [this] { transitionOpenFinished(); });
  addEventListener(Engine::REMOVED_PUSHED_SCENE_FROM_CONTAINER,
                   [this] { removedPushedSceneFromContainer(); });
  addEventListener(Engine::PRESSED_BACK_FROM_CONTAINER, [this] { pressedBackFromContainer(); });
}

void BaseScene::dispose() {
  if (isDisposed()) return;
  queue->end();
  juggler->purge();
  TweenAnimator::cancel(self());
  currentBackButtonCallback = nullptr;
  currentRoomButtonCallback = nullptr;
  Sprite::dispose();
}

double BaseScene::getSceneFrameRate() {
  return Engine::REQUESTED_FRAMERATE;
}

void BaseScene::processSetupProgress(Later<void(double)> onProgress) {
  if (scenePermanent) {
    setupProgressForPermanent(std::move(onProgress));
  } else {
    setupProgress(std::move(onProgress));
  }
}

void BaseScene::setupProgress(Later<void(double)> onProgress) {
  queue->startTask(std::move(onProgress));
}
void BaseScene::setupProgressForPermanent(Later<void(double)> onProgress) {
  onProgress(1);
}

void BaseScene::advanceTime(double seconds) {
  juggler->advanceTime(seconds);
  UserDataWrapper::eventPart().advanceTime();
}

void BaseScene::advanceTimeOnFocusGained(double seconds, uint32_t) {
  juggler->advanceTime(seconds);
}

void BaseScene::removedFromStack() {
  if (scenePermanent) return;
  try {
    dispose();
  } catch (const std::exception& error) {
    Logger::error("removedFromStack", error);
  }
}

void BaseScene::backButtonCallback() {
  Engine::dispatchEventToPreviousScene(Engine::PRESSED_BACK_FROM_CONTAINER, this);
}

void BaseScene::pressedBackFromContainer() {
  setVisibleState(currentVisibleState_);
}

void BaseScene::removedPushedSceneFromContainer() {
  setBackButtonCallback(currentBackButtonCallback);
  setRoomButtonCallback(currentRoomButtonCallback);
}

void BaseScene::setBackButtonCallback(Later<void()> callback) {
  ResidentMenuUI_Yolkmote::setBackButtonAction(callback);
  Engine::setHardwareBackKeyFunction(callback);
  currentBackButtonCallback = std::move(callback);
}

void BaseScene::setRoomButtonCallback(Later<void()> callback) {
  ResidentMenuUI_Yolkmote::setRoomButtonAction(callback);
  currentRoomButtonCallback = std::move(callback);
}

void BaseScene::showResidentMenuUI(int32_t visibleFlags) {
  ResidentMenuUI_Yolkmote::show(visibleFlags);
  currentVisibleState_ = visibleFlags;
}

void BaseScene::setVisibleState(int32_t visibleFlags) {
  ResidentMenuUI_Yolkmote::setVisibleState(visibleFlags);
  currentVisibleState_ = visibleFlags;
}

void BaseScene::loadLayout(const Value& layout,
                           std::function<void(const quorralbuilder::BuildResult&)> built) {
  Engine::setupLayoutForTask(queue, layout,
                             guard(this, [this, built](const Engine::BuildResult& result) {
                               displaySprite = result.sprite();
                               addChild(displaySprite);
                               built(result);
                             }));
}

bool BaseScene::processNoticeTutorial(int32_t noticeFlag, GuideAction noticeTutorialAction,
                                      GuideArrow arrowPosCallback, Later<void()> showFinishFunc) {
  if (!player().isCanStartNoticeFlag(noticeFlag)) return false;
  if (!Engine::resumeGuideTalk(noticeTutorialAction, arrowPosCallback)) {
    GuideTalkPanel::showNoticeTutorial(noticeFlag, GuideTalkPanel::talkOfNotice(noticeFlag),
                                       noticeTutorialAction, arrowPosCallback, showFinishFunc);
  }
  return true;
}

bool BaseScene::resumeNoticeTutorial(int32_t noticeFlag, GuideAction callback,
                                     GuideArrow guideCallback) {
  if (!UserDataWrapper::isInitialized() || !player().isCanStartNoticeFlag(noticeFlag)) return false;
  const bool resumed = Engine::resumeGuideTalk(std::move(callback), std::move(guideCallback));
  if (!resumed) Logger::warn("warn : failed resumeGuideTalk() in " + classOf().name());
  return resumed;
}

void BaseScene::addPopup(const Ptr<quorral::DisplayObject>& object, Later<void()> backButtonFunc) {
  Engine::addPopUp(object, true, std::move(backButtonFunc));
}

void BaseScene::removePopup(const Ptr<quorral::DisplayObject>& object, bool dispose) {
  Engine::removePopUp(object, dispose);
}

}  // namespace yolkmote
