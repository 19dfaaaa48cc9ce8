// The program goes to the background, and comes back.
#include "common/DialogSystemMailChecker.h"
#include "common/ads/OfferwallAdvertisingManager.h"
#include "common/ads/OfferwallPoints.h"
#include "data/GameSetting.h"
#include "data/compati/TuvServletConstants.h"
#include "data/device/DataStorage.h"
#include "data/player/UserDataWrapper.h"
#include "engine/EngineState.h"
#include "engine/resources/RsrcManager.h"
#include "engine/sound/SoundManager.h"
#include "net/HttpConnector.h"
#include "net/PacketUtil.h"
#include "platform/runtime/Clock.h"
#include "platform/runtime/Window.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"

namespace yolkmote {

using quorral::Display;

namespace {

constexpr const char* PING_LOCK = "ping_lock";
constexpr int32_t CATCH_UP_SLICE = 100;  ///< milliseconds

void forEachScene(const std::function<void(BaseScene&)>& hook) {
  for (const auto& scene : std::vector<Ptr<BaseScene>>(Engine::sceneStack()))
    Engine::attempt([&] { hook(*scene); });
}

}  // namespace

void Engine::onFocusLost() {
  if (isMobilePlatform()) {
    if (!isSuspended()) suspend(true, true);
    SoundManager::pause();
    forEachScene([](BaseScene& scene) { scene.onFocusLost(); });
  }
  DataStorage::saveLocalData();
}

void Engine::onFocusGained() {
  addSequentialCallback(always([] {
    if (isAndroidPlatform()) Display::current().setRequiresRedraw();
    DialogSystemMailChecker::onFocusGained();
  }));
  if (!isMobilePlatform()) return;
  Impl& s = state();
  if (s.focusGainedProcessing) {
    s.focusLostTime = static_cast<int32_t>(runtime::getTimer() - s.focusGainedAdvanceTime);
    return;
  }
  s.focusGainedProcessing = true;
  forEachScene([](BaseScene& scene) { scene.onFocusGainedStart(); });
  const auto top = getTopScene();
  if (!top || !top->usesGradualFocusGained()) return finishFocusGained(false);
  if (!processAdvanceTimeOnFocusGained()) finishFocusGained(true);
}

void Engine::finishFocusGained(bool interrupted) {
  Impl& s = state();
  s.focusGainedProcessing = false;
  SoundManager::resume();
  if (s.suspendedByFocus) {
    suspend(false);
    checkConnectedSession();
  }
  s.currentTime = s.lastTime = runtime::getTimer();
  if (s.timeoutCheck) watchSetup(s.nextScene, 0);  // an absence is no delay
  Display::current().resetFrameTime();
  forEachScene([&](BaseScene& scene) {
    if (interrupted) {
      scene.onFocusGainedInterrupt();
    } else {
      scene.onFocusGainedFinish();
    }
  });
}

bool Engine::processAdvanceTimeOnFocusGained() {
  Impl& s = state();
  s.focusLostTime = static_cast<int32_t>(runtime::getTimer() - s.suspendTime);
  if (s.focusLostTime > GameSetting::getRule().focusGainedLimitTimeMinites * 60'000LL) return false;
  s.focusGainedAdvanceTime = s.suspendTime;
  catchUp();
  return true;
}

void Engine::catchUp() {
  Impl& s = state();
  while (s.focusLostTime > 0) {
    if (RsrcManager::getInstance().isLoading()) {
      s.realTimeJuggler.delayCall(always([] { catchUp(); }), 0.1);
      return;
    }
    s.elapsed = static_cast<int32_t>(std::min(s.focusLostTime, CATCH_UP_SLICE) *
                                     Display::current().timeScale());
    s.focusGainedAdvanceTime += s.elapsed;
    s.now += s.elapsed;
    const double seconds = s.elapsed / 1000.0;
    forEachScene([&](BaseScene& scene) {
      scene.advanceTimeOnFocusGained(seconds, s.focusGainedAdvanceTime);
    });
    s.tweenJuggler.advanceTime(seconds);
    Display::current().juggler().advanceTime(seconds);
    while (!s.sequentialCallbacks.empty()) {
      const auto callback = std::move(s.sequentialCallbacks.front());
      s.sequentialCallbacks.pop_front();
      callback();
    }
    s.focusLostTime -= CATCH_UP_SLICE;
  }
  finishFocusGained(false);
}

void Engine::checkConnectedSession() {
  // While he logs in there is nobody yet to whom an answer could be applied.
  if (!HttpConnector::main().isLoggedIn() || !UserDataWrapper::isInitialized()) return;
  showLoading(PING_LOCK);
  HttpConnector::main().sendRequest(PacketUtil::create(TuvServletConstants::GENERAL_PING),
                                    always([] {
                                      hideLoading(PING_LOCK);
                                      // The points wait on the device then, maybe with older ones.
                                      OfferwallAdvertisingManager::getOfferwallPoint(
                                          always([](int32_t) { offerwallPoints::claim(); }));
                                    }));
}

bool Engine::ping(Later<void(int32_t)> callback) {
  if (HttpConnector::main().isResponseWaiting()) return false;
  const uint32_t sent = runtime::getTimer();
  HttpConnector::main().sendRequest(
      PacketUtil::create(TuvServletConstants::GENERAL_PING),
      always([=] { callback(static_cast<int32_t>(runtime::getTimer() - sent)); }));
  return true;
}

}  // namespace yolkmote
