#include "engine/BaseScene.h"

#include "data/EventPart.h"
#include "data/UserDataWrapper.h"
#include "engine/Engine.h"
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
  currentBackButtonCallback = nullptr;
  currentRoomButtonCallback = nullptr;
  beforePopupBackButtonCallback_ = nullptr;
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
  Engine::dispatchEventToPreviousScene(Engine::PRESSED_BACK_FROM_CONTAINER);
}

void BaseScene::pressedBackFromContainer() {
  setVisibleState(currentVisibleState_);
}

void BaseScene::removedPushedSceneFromContainer() {
  setBackButtonCallback(currentBackButtonCallback);
  setRoomButtonCallback(currentRoomButtonCallback);
}

void BaseScene::setBackButtonCallback(std::function<void()> callback) {
  ResidentMenuUI_Yolkmote::setBackButtonCallback(callback);
  Engine::setHardwareBackKeyFunction(callback);
  currentBackButtonCallback = std::move(callback);
}

void BaseScene::setRoomButtonCallback(std::function<void()> callback) {
  ResidentMenuUI_Yolkmote::setRoomButtonCallback(callback);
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

void BaseScene::onTap(const std::string& path, std::function<void()> action) {
  part(path)->addEventListener(Event::TRIGGERED, std::move(action));
}

Ptr<quorral::DisplayObject> BaseScene::findPart(const std::string& path) const {
  return quorralbuilder::UIBuilder::find(displaySprite, path);
}

void BaseScene::missing(const std::string& path) const {
  throw std::runtime_error("the layout has no fitting \"" + path + "\"");
}

bool BaseScene::processNoticeTutorial(int32_t noticeFlag,
                                      std::function<void()> noticeTutorialAction,
                                      GuideArrow arrowPosCallback,
                                      std::function<void()> showFinishFunc) {
  if (!UserDataWrapper::wrapper().isCanStartNoticeFlag(noticeFlag)) return false;
  if (!Engine::resumeGuideTalk(noticeTutorialAction, arrowPosCallback)) {
    GuideTalkPanel::showNoticeTutorial(noticeFlag, noticeTutorialAction, arrowPosCallback,
                                       showFinishFunc);
  }
  return true;
}

bool BaseScene::resumeNoticeTutorial(int32_t noticeFlag, std::function<void()> callback,
                                     GuideArrow guideCallback) {
  if (!UserDataWrapper::isInitialized() ||
      !UserDataWrapper::wrapper().isCanStartNoticeFlag(noticeFlag))
    return false;
  const bool resumed = Engine::resumeGuideTalk(std::move(callback), std::move(guideCallback));
  if (!resumed) Logger::warn("warn : failed resumeGuideTalk() in " + classOf().name());
  return resumed;
}

void BaseScene::addPopup(const Ptr<quorral::DisplayObject>& object,
                         std::function<void()> backButtonFunc) {
  beforePopupBackButtonCallback_ = Engine::getHardwareBackKeyFunction();
  beforePopupScene_ = Engine::frontScene();
  setBackButtonCallback(std::move(backButtonFunc));
  Engine::addPopUp(object);
}

void BaseScene::removePopup(const Ptr<quorral::DisplayObject>& object, bool dispose) {
  Engine::removePopUp(object, dispose);
  setBackButtonCallback(std::exchange(beforePopupBackButtonCallback_, {}));
  // A screen that came to the front meanwhile has an action of its own.
  const auto front = Engine::frontScene();
  if (front && front != beforePopupScene_.lock())
    front->setBackButtonCallback(front->currentBackButtonCallback);
}

}  // namespace yolkmote
