// The scene stack: switch, push, pop, and how the stack is drawn.
#include "common/EffectPlayerManager.h"
#include "data/GameSetting.h"
#include "engine/EngineState.h"
#include "engine/LoadingDialog.h"
#include "engine/motion/TweenAnimator.h"
#include "engine/resources/RsrcManager.h"
#include "platform/quorral/display/Quad.h"
#include "platform/runtime/Device.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/dialogs/PopupBalloon.h"
#include "ui/guide/GuideTalkPanel.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"
#include "util/Logger.h"
#include "vorel/core/VorelGlobal.h"
#include "vorel/display/ParticleSystem.h"

namespace yolkmote {

namespace {

/// Bytes in use from which a switch clears caches.
constexpr int64_t CACHE_CLEAR_MEMORY = 10485760;

bool isFree(const Ptr<BaseScene>& scene) {
  return scene->getType() == BaseScene::TYPE_FREE;
}

/// Keeps touches from the scenes below.
Ptr<quorral::Quad> makeBlocker(const BaseScene& scene) {
  const auto blocker =
      std::make_shared<quorral::Quad>(Engine::sceneWidth(), Engine::sceneHeight(), 0);
  blocker->setX(scene.x());
  blocker->setAlpha(0);
  return blocker;
}

/// A dialog that was pushed later and loaded sooner takes back its keys and its menu bars.
void tellAdded(const Ptr<BaseScene>& scene, const std::vector<Ptr<BaseScene>>& settingUp) {
  const auto tell = [](const Ptr<BaseScene>& whom, const char* event) {
    Engine::attempt([&] { whom->dispatchEventWith(event); });
  };
  const auto front = Engine::frontScene();
  const bool overtaken =
      !isFree(scene) && front != scene && std::ranges::count(settingUp, front) == 0;
  tell(scene, Engine::ADDED_SCENE_TO_CONTAINER);
  if (!overtaken || front != Engine::frontScene()) return;
  if (front->hasMenuBars()) tell(front, Engine::PRESSED_BACK_FROM_CONTAINER);
  tell(front, Engine::REMOVED_PUSHED_SCENE_FROM_CONTAINER);
}

void takeDisplaySettings(BaseScene& scene) {
  quorral::Display::current().setSkipUnchangedFrames(scene.isSkipUnchangedFrames());
  quorral::Display::current().window().setFrameRate(scene.getSceneFrameRate());
}

}  // namespace

// ---- queries -------------------------------------------------------------------------------

const std::vector<Ptr<BaseScene>>& Engine::sceneStack() {
  return state().sceneStack;
}
const Ptr<quorral::Sprite>& Engine::getSceneContainer() {
  return state().sceneContainer;
}
const Ptr<quorral::Sprite>& Engine::getPopupContainer() {
  return state().popupContainer;
}
Ptr<BaseScene> Engine::getTopScene() {
  return sceneStack().empty() ? nullptr : sceneStack().back();
}

bool Engine::containsScene(const Ptr<BaseScene>& scene) {
  return std::find(sceneStack().begin(), sceneStack().end(), scene) != sceneStack().end();
}

Ptr<BaseScene> Engine::frontScene(int32_t depth) {
  for (auto scene = sceneStack().rbegin(); scene != sceneStack().rend(); ++scene) {
    if (!isFree(*scene) && depth-- == 0) return *scene;
  }
  return nullptr;
}

bool Engine::isTopScene(const BaseScene* scene) {
  const auto front = frontScene();
  return front && front.get() == scene;
}

bool Engine::containsSceneContainer(const quorral::DisplayObject* object) {
  return object && getSceneContainer()->contains(object);
}

// ---- events --------------------------------------------------------------------------------

void Engine::attempt(const std::function<void()>& work) {
  try {
    work();
  } catch (const std::exception& error) {
    traceLog(error);
  }
}

void Engine::send(const Ptr<BaseScene>& scene, const char* event) {
  if (scene) attempt([&] { scene->dispatchEventWith(event); });
}

void Engine::dispatchEventToPreviousScene(const char* event, const BaseScene* leaving) {
  if (!leaving) leaving = frontScene().get();
  const auto& stack = sceneStack();
  const auto stays = std::find_if(stack.rbegin(), stack.rend(), [=](const auto& scene) {
    return scene.get() != leaving && !isFree(scene) && !scene->isClosing() && scene->hasMenuBars();
  });
  if (stays != stack.rend()) send(*stays, event);
}

void Engine::broadcastEventToSceneStackWith(const std::string& type, Value data) {
  std::set<const BaseScene*> told;
  for (const auto& scene : std::vector<Ptr<BaseScene>>(sceneStack())) {
    if (told.insert(scene.get()).second) attempt([&] { scene->broadcastEventWith(type, data); });
  }
}

// ---- switch --------------------------------------------------------------------------------

void Engine::setInterruptFunctionAtSwitchScene(Later<void(Later<void()>)> interrupt) {
  state().interruptFunctionAtSwitchScene = std::move(interrupt);
}

void Engine::setSwitchObserver(Later<void(const BaseScene&)> observer) {
  state().switchObserver = std::move(observer);
}

void Engine::switchScene(Ptr<BaseScene> scene, int32_t transition, double delay,
                         bool leaveTutorialScene) {
  const auto proceed = [=] {
    removeHardwareBackKeyFunction();
    if (std::exchange(state().forceRecoverScene, false)) return recoverScene();
    replaceStack(scene, transition, delay, leaveTutorialScene);
  };
  if (const auto interrupt = std::exchange(state().interruptFunctionAtSwitchScene, {});
      interrupt.isAlive()) {
    interrupt(always(proceed));
  } else {
    proceed();
  }
}

void Engine::replaceStack(const Ptr<BaseScene>& scene, int32_t transition, double delay,
                          bool leaveTutorialScene) {
  Impl& s = state();
  for (const auto& overtaken : std::exchange(s.settingUp, {}))
    attempt([&] { overtaken->cancelSetup(); });
  resetMask();
  const bool keepsPicture = transition == TransitionEffect::TYPE_KITCHENWARE_CHANGE;
  if (keepsPicture) showCapture(captureContainer());
  s.tweenJuggler.purgeWithComplete();
  TweenAnimator::forgetAll();

  std::vector<Ptr<BaseScene>> removed = std::exchange(s.sceneStack, {scene});
  std::reverse(removed.begin(), removed.end());
  if (leaveTutorialScene) {
    const auto isPanel = [](const auto& old) {
      return dynamic_cast<GuideTalkPanel*>(old.get()) != nullptr;
    };
    const auto panel = std::find_if(removed.begin(), removed.end(), isPanel);
    if (panel != removed.end()) {
      s.sceneStack.push_back(*panel);
      removed.erase(panel);
    }
  }
  s.leaving.insert(s.leaving.end(), removed.begin(), removed.end());
  // Later steps of whatever was under way find another number and do nothing.
  const int32_t change = ++s.stackChange;
  beginSetup(scene);
  if (!keepsPicture) showLoading(0, true);

  closeTransition(always([=] {
                    if (state().stackChange != change) return;
                    leaveScenes(scene, keepsPicture, leaveTutorialScene);
                    send(scene, FINISHED_TRANSITION_EFFECT_OPEN);
                    runSetup(scene, [=] {
                      if (state().stackChange == change) finishSwitch(scene, delay, change);
                    });
                  }),
                  transition);
}

void Engine::leaveScenes(const Ptr<BaseScene>& next, bool keepsPicture, bool leaveTutorialScene) {
  Impl& s = state();
  const int64_t memory = runtime::device::totalMemory();
  if (memory > CACHE_CLEAR_MEMORY) {
    Logger::info("clearCache", "mem", static_cast<int32_t>(memory / 1024),
                 quorral::Texture::liveCount());
    if (!leaveTutorialScene) clearCache();
  }
  LoadingDialog::setLoadingMode(false);
  EffectPlayerManager::disposeCache();
  PopupBalloon::disposeCache();
  vorel::ParticleSystem::disposeConfigPool();
  s.touchStageCallbacks.clear();
  if (!keepsPicture) s.sceneContainer->removeChildren();
  s.switchObserver(*next);
  s.popupContainer->removeChildren();
  std::set<const BaseScene*> left;
  for (const auto& scene : std::exchange(s.leaving, {})) {
    if (!containsScene(scene) && left.insert(scene.get()).second) scene->removedFromStack();
  }
}

void Engine::finishSwitch(const Ptr<BaseScene>& scene, double delay, int32_t change) {
  endSetup(scene);
  refreshSceneContainer(scene);
  tellAdded(scene, state().settingUp);
  ResidentMenuUI_Yolkmote::updateCounter();
  updateMetalButtonEnabled();
  hideLoadingForce();
  const auto open = always([=] {
    if (state().stackChange != change) return;
    openTransition(always([=] {
                     if (state().stackChange != change) return;
                     send(scene, FINISHED_TRANSITION_EFFECT_CLOSE);
                     takeDisplaySettings(*scene);
                   }),
                   -1, !scene->needsManualTransition());
  });
  quorral::Display::current().juggler().delayCall(open, delay);
}

// ---- push and pop --------------------------------------------------------------------------

void Engine::pushScene(Ptr<BaseScene> scene, int32_t transition, bool useLoading) {
  Impl& s = state();
  beginSetup(scene);
  s.sceneStack.push_back(scene);
  if (scene->getType() == BaseScene::TYPE_CAPTURED_COVER)
    showCapture(captureStack(lastOf(BaseScene::TYPE_COVER_ALL)));
  sceneMoveToMostFront(ResidentMenuUI_Yolkmote::getInstance());
  // A switch or a pop may come before the set-up is complete.
  const auto isWanted = [scene, change = s.stackChange] {
    return state().stackChange == change && state().isSettingUp(scene);
  };
  if (useLoading) {
    showLoading();
  } else {
    lockWhileLoading();
    const auto tellThatItComes = always([isWanted] {
      if (isWanted()) showLoading();
    });
    quorral::Display::current().juggler().delayCall(tellThatItComes, LONGEST_SILENT_LOAD);
  }
  closeTransition(always([=] {
                    if (!isWanted()) return;
                    cancelTouches();
                    send(scene, FINISHED_TRANSITION_EFFECT_OPEN);
                    runSetup(scene, [=] {
                      if (isWanted()) finishPush(scene);
                    });
                  }),
                  transition);
}

void Engine::finishPush(const Ptr<BaseScene>& scene) {
  endSetup(scene);
  if (isFree(scene)) {
    getSceneContainer()->addChild(scene);
    tellRefreshed(scene, false);
  } else {
    refreshSceneContainer(scene);
  }
  updateMetalButtonEnabled();
  tellAdded(scene, state().settingUp);
  openTransition(always([scene] {
                   send(scene, FINISHED_TRANSITION_EFFECT_CLOSE);
                   if (!scene->isDisposed())
                     quorral::Display::current().window().setFrameRate(scene->getSceneFrameRate());
                 }),
                 -1, !scene->needsManualTransition());
}

void Engine::popScene(Ptr<BaseScene> scene, int32_t transition) {
  const auto leave = always([=] {
    auto& stack = state().sceneStack;
    const auto place = std::find(stack.rbegin(), stack.rend(), scene);
    const bool found = place != stack.rend();
    if (found) stack.erase(std::next(place).base());
    const bool wasSettingUp = state().isSettingUp(scene);
    if (wasSettingUp) {
      attempt([&] { scene->cancelSetup(); });
      endSetup(scene);
    }
    refreshSceneContainer(scene, true);
    if (found && !containsScene(scene)) scene->removedFromStack();
    send(frontScene(), REMOVED_PUSHED_SCENE_FROM_CONTAINER);
    updateMetalButtonEnabled();
    // The curtain that closed for its coming would stay.
    const bool opensAny = wasSettingUp && state().settingUp.empty();
    openTransition(always([scene] {
                     send(scene, REMOVED_SCENE_FROM_CONTAINER);
                     if (const auto top = getTopScene()) takeDisplaySettings(*top);
                   }),
                   opensAny ? -1 : transition);
  });
  closeTransition(leave, transition);
}

void Engine::sceneMoveToMostFront(const Ptr<BaseScene>& scene) {
  if (!scene) return;
  auto& stack = state().sceneStack;
  const auto place = std::find(stack.rbegin(), stack.rend(), scene);
  if (place != stack.rend()) stack.erase(std::next(place).base());
  stack.push_back(scene);
}

// ---- set-up and its time-out ---------------------------------------------------------------

void Engine::beginSetup(const Ptr<BaseScene>& scene) {
  Impl& s = state();
  s.settingUp.push_back(scene);
  s.nextScene = scene;
  s.sceneTransitioning = true;
  watchSetup(scene, 0);
}

void Engine::runSetup(const Ptr<BaseScene>& scene, std::function<void()> completed) {
  // The queue may report its end more than once.
  const auto once = std::make_shared<std::function<void()>>(std::move(completed));
  attempt([&] {
    scene->processSetupProgress(always([once](double progress) {
      if (progress < 1) return;
      if (const auto call = std::exchange(*once, {})) call();
    }));
  });
}

void Engine::endSetup(const Ptr<BaseScene>& scene) {
  Impl& s = state();
  const auto place = std::find(s.settingUp.begin(), s.settingUp.end(), scene);
  if (place != s.settingUp.end()) s.settingUp.erase(place);
  s.nextScene = nullptr;
  s.sceneTransitioning = false;
  stopWatching();
}

void Engine::stopWatching() {
  if (const auto check = std::exchange(state().timeoutCheck, nullptr)) check->cancel();
}

void Engine::watchSetup(const Ptr<BaseScene>& scene, int32_t count) {
  Impl& s = state();
  stopWatching();
  s.nextTimeoutTime = s.currentTime + (isAndroidPlatform() ? 55000 : 42000);
  s.timeoutCheck = quorral::Display::current().juggler().repeatCall(
      always([=] { checkTimeout(scene, count); }), 1);
}

void Engine::checkTimeout(const Ptr<BaseScene>& scene, int32_t count) {
  Impl& s = state();
  if (s.nextScene != scene || !s.sceneTransitioning) return stopWatching();
  if (static_cast<int32_t>(s.currentTime - s.nextTimeoutTime) < 0) return;
  stopWatching();
  unlockTouchInputForce();
  Logger::info("processTimeoutManagement nextScene={}, count={}, rsrc={}, queue={}",
               scene->classOf().name(), count, RsrcManager::getTraceString(),
               vorel::VorelGlobal::getTaskQueue()->getTraceString());
  const auto answered = always([=](int32_t answer) {
    if (answer == 0) {
      if (state().sceneTransitioning) watchSetup(scene, count + 1);
      return;
    }
    if (const auto pending = state().nextScene) pending->endQueue();
    recoverScene();
  });
  MessageDialog::show(MessageDialog::TYPE_SCENE_TIMEOUT_ERROR,
                      GameSetting::getUIText("message.error.scene_timeout"), answered);
}

// ---- drawing the stack ---------------------------------------------------------------------

int32_t Engine::lastOf(BaseScene::Type type) {
  for (auto i = static_cast<int32_t>(sceneStack().size()) - 1; i > 0; --i) {
    if (sceneStack()[i]->getType() == type) return i;
  }
  return 0;
}

void Engine::refreshSceneContainer(const Ptr<BaseScene>& source, bool fromPop) {
  const auto& stack = sceneStack();
  const auto& container = getSceneContainer();
  const int32_t cover = lastOf(BaseScene::TYPE_COVER_ALL),
                captured = lastOf(BaseScene::TYPE_CAPTURED_COVER);
  const bool showsPicture = captured > cover;
  const auto picture = showsPicture ? captureStack(cover) : nullptr;
  container->removeChildren();
  getPopupContainer()->removeChildren();
  if (picture) container->addChild(picture);
  for (size_t i = showsPicture ? captured : cover; i < stack.size(); ++i) {
    const auto type = stack[i]->getType();
    if (type == BaseScene::TYPE_MODAL || type == BaseScene::TYPE_MODAL_COVER)
      container->addChild(makeBlocker(*stack[i]));
    container->addChild(stack[i]);
  }
  tellRefreshed(source, fromPop);
}

void Engine::tellRefreshed(const Ptr<BaseScene>& source, bool fromPop) {
  attempt([&] {
    getSceneContainer()->broadcastEventWith(REFRESHED_SCENE_CONTAINER,
                                            Value::Map{{"source", source}, {"fromPop", fromPop}});
  });
  unlockTouchInputForce();
  hideLoadingForce();
}

Ptr<quorral::Image> Engine::captureStack(int32_t from) {
  const auto& container = getSceneContainer();
  container->removeChildren();
  const auto& stack = sceneStack();
  for (int32_t i = from, end = lastOf(BaseScene::TYPE_CAPTURED_COVER); i < end; ++i)
    container->addChild(stack[i]);
  return captureContainer();
}

Ptr<quorral::Image> Engine::captureContainer() {
  const auto& container = getSceneContainer();
  const quorral::Rectangle bounds = container->getBounds(container.get());
  const double margin = std::min(sceneX(), sceneWidthMargin());
  const quorral::Rectangle area = {-margin, 0,
                                   std::min(bounds.right(), sceneWidth() + margin) + margin,
                                   std::min<double>(bounds.bottom(), sceneHeight())};
  auto& display = quorral::Display::current();
  const auto texture =
      area.isEmpty() ? nullptr : display.drawToTexture(*container, area, display.pixelsPerPoint());
  if (!texture) return nullptr;
  const auto picture = std::make_shared<quorral::Image>(texture);
  picture->setX(area.x);
  picture->setTouchable(false);
  return picture;
}

void Engine::showCapture(const Ptr<quorral::Image>& picture) {
  getSceneContainer()->removeChildren();
  if (picture) getSceneContainer()->addChild(picture);
}

void Engine::updateMetalButtonEnabled() {
  bool enabled = true;
  for (auto scene = sceneStack().rbegin(); scene != sceneStack().rend(); ++scene) {
    const auto type = (*scene)->getType();
    if (type == BaseScene::TYPE_FREE || type == BaseScene::TYPE_MODAL_COVER) continue;
    enabled = type != BaseScene::TYPE_MODAL && !(*scene)->disabledUpperButton;
    break;
  }
  ResidentMenuUI_Yolkmote::setEnabledMetalButton(enabled);
  ResidentMenuUI_Yolkmote::setEnabledMoneyButton(enabled);
  // No shop opens in the middle of a talk, also while that waits for the player.
  if (getGuideTalkPanel()) ResidentMenuUI_Yolkmote::setTouchableMetalButton(false);
}

}  // namespace yolkmote
