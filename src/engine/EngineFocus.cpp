// Focus, hardware keys, recovery and error traces.
#include "common/DialogSystemMailChecker.h"
#include "common/ads/OfferwallAdvertisingManager.h"
#include "data/GameSetting.h"
#include "data/compati/TuvServletConstants.h"
#include "data/device/DataStorage.h"
#include "engine/EngineState.h"
#include "engine/YolkmoteTouchProcessor.h"
#include "engine/resources/RsrcManager.h"
#include "engine/sound/SoundManager.h"
#include "net/HttpConnector.h"
#include "net/PacketUtil.h"
#include "platform/quorral/events/WindowEvent.h"
#include "platform/runtime/Clock.h"
#include "platform/runtime/Window.h"
#include "platform/tolvane/controls/TextEditor.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"
#include "util/Logger.h"
#include "util/ObjectUtil.h"
#include "util/StringUtil.h"
#include "vorel/util/QuorralUtil.h"

namespace yolkmote {

using quorral::Display;

namespace {

constexpr const char* PING_LOCK = "ping_lock";
constexpr int32_t CATCH_UP_SLICE = 100;  ///< milliseconds
constexpr int32_t ERRORS_SENT_AT_MOST = 3;
constexpr size_t TRACE_HEAD = 100;  ///< characters by which traces are told apart

void forEachScene(const std::function<void(BaseScene&)>& hook) {
  for (const auto& scene : std::vector<Ptr<BaseScene>>(Engine::sceneStack()))
    Engine::attempt([&] { hook(*scene); });
}

/// The lines that only one of two lists has: "-" before those that went, "+" before those that
/// came.
std::string difference(const std::string& before, const std::string& now) {
  auto old = StringUtil::split(before, '\n'), present = StringUtil::split(now, '\n');
  std::ranges::sort(old);
  std::ranges::sort(present);
  std::string lines;
  const auto addOnly = [&](const char* sign, const auto& in, const auto& notIn) {
    std::vector<std::string> only;
    std::ranges::set_difference(in, notIn, std::back_inserter(only));
    for (const std::string& line : only) lines += sign + line + "\n";
  };
  addOnly("- ", old, present);
  addOnly("+ ", present, old);
  return lines;
}

}  // namespace

// ---- focus ---------------------------------------------------------------------------------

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
  if (!beginCatchUp()) finishFocusGained(true);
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
  Display::current().resetFrameTime();
  forEachScene([&](BaseScene& scene) {
    if (interrupted) {
      scene.onFocusGainedInterrupt();
    } else {
      scene.onFocusGainedFinish();
    }
  });
}

bool Engine::beginCatchUp() {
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
  if (!HttpConnector::main().isLoggedIn()) return;
  showLoading(PING_LOCK);
  HttpConnector::main().sendRequest(
      PacketUtil::create(TuvServletConstants::GENERAL_PING), always([] {
        hideLoading(PING_LOCK);
        OfferwallAdvertisingManager::getOfferwallPoint(
            always([](int32_t points) { claimOfferwallPoints(points); }));
      }));
}

void Engine::claimOfferwallPoints(int32_t points) {
  if (points <= 0) return;
  const LockKey key = "offerwall";
  showLoading(key);
  HttpConnector::main().sendRequest(
      PacketUtil::createWithInt(TuvServletConstants::GENERAL_GET_OFFERWALL_REWARD, points),
      always([key](const Value& answer) {
        hideLoading(key);
        const int32_t metal = answer.at(0).asInt();
        if (metal > 0) ResidentMenuUI_Yolkmote::addFreeMetal(metal);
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

// ---- keys ----------------------------------------------------------------------------------

void Engine::setHardwareBackKeyFunction(Later<void()> callback) {
  if (singleton()) state().hardwareBackKeyFunction = std::move(callback);
}

Later<void()> Engine::getHardwareBackKeyFunction() {
  return backActionOver(state().hardwareBackKeyFunction);
}

Later<void()> Engine::backActionOver(Later<void()> sceneAction) {
  auto& popUps = state().popUps;
  std::erase_if(popUps, [](const Impl::PopUp& popUp) {
    const auto object = popUp.object.lock();
    return !object || !object->stage();
  });
  if (!popUps.empty()) return popUps.back().backAction;
  const auto front = frontScene();
  return front && front->isBusy() ? Later<void()>() : sceneAction;
}

void Engine::onKeyDown(Event& event) {
  if (static_cast<quorral::WindowEvent&>(event).input.key != runtime::keys::BACK) return;
  event.preventDefault();
  // It closes the keyboard first.
  if (tolvane::TextEditor::focused()) return;
  const Impl& s = state();
  if (!s.inputLocks.empty() || !s.loadingLocks.empty()) return;
  attempt(getHardwareBackKeyFunction());
}

void Engine::onKeyUp(Event& event) {
  const runtime::InputEvent& input = static_cast<quorral::WindowEvent&>(event).input;
  if (!input.ctrl || tolvane::TextEditor::focused()) return;
  static std::string captured;
  switch (input.key) {
    case 'T':
      Logger::debug("textures:\n{}", input.shift
                                         ? difference(captured, quorral::Texture::liveList())
                                         : quorral::Texture::liveList());
      break;
    case 'R':
      captured = quorral::Texture::liveList();
      break;
    case 'N':
      Logger::debug("numChildren: {}", vorel::QuorralUtil::countChildren(*singleton()));
      break;
    case 'J':
      Logger::debug("{}", static_cast<int32_t>(Display::current().juggler().objects().size()));
      break;
    case 'P': {
      auto& touches = static_cast<YolkmoteTouchProcessor&>(Display::current().touchProcessor());
      Logger::debug(touches.toggleShowTouchTarget() ? "<<< Tracing Touch started >>>"
                                                    : ">>> Tracing Touch stopped <<<");
      break;
    }
  }
}

// ---- recovery ------------------------------------------------------------------------------

void Engine::setRecoverSceneFunction(Later<void()> callback) {
  state().recoverSceneFunction = std::move(callback);
}
void Engine::setForceRecoverScene() {
  state().forceRecoverScene = true;
}

void Engine::procErrorOccurred() {
  MessageDialog::removeAllStackedDialog();
  HttpConnector::main().cancel();
  unlockTouchInputForce();
  hideLoadingForce();
  suspend(false);
  RsrcManager::getInstance().cancelLoading();
}

void Engine::recoverScene() {
  procErrorOccurred();
  HttpConnector::main().dropWaiting();
  state().interruptAtSwitch = {};
  DialogSystemMailChecker::abandon();
  const auto recover = state().recoverSceneFunction;
  recover();
}

// ---- error traces --------------------------------------------------------------------------

void Engine::traceLog(const std::exception& error, const std::string& details) {
  const bool sendable = !singleton() || state().errorSentCount++ < ERRORS_SENT_AT_MOST;
  sendTrace(std::string(typeid(error).name()) + ": " + error.what(), details, sendable);
}

void Engine::traceLog(const std::string& text, const std::string& details) {
  sendTrace(text, details, true);
}

void Engine::assertWithTraceLog(bool condition, const Value::List& details) {
  if (!condition)
    traceLog(std::runtime_error("Assertion failed"), ObjectUtil::concatString(details));
}

void Engine::assertWithError(bool condition, const Value::List& details) {
  if (!condition)
    throw std::runtime_error("Assertion failed: " + ObjectUtil::concatString(details));
}

void Engine::sendTrace(std::string trace, const std::string& details, bool sendable) {
  if (!details.empty()) trace += "\n" + details;
  runtime::device::debugPrint("Engine#traceLog " + trace);
  if (!sendable || !singleton()) return;
  if (state()
          .sentTraces.insert(runtime::toUtf8(runtime::toUtf16(trace).substr(0, TRACE_HEAD)))
          .second) {
    HttpConnector::sendTraceLog(trace);
  }
}

}  // namespace yolkmote
