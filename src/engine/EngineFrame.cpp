// The frame loop: clocks, scenes, sequential callbacks.
#include "engine/EngineState.h"
#include "engine/LoadingDialog.h"
#include "engine/sound/SoundManager.h"
#include "platform/quorral/animation/Tween.h"
#include "platform/runtime/Clock.h"
#include "platform/runtime/Device.h"
#include "util/Logger.h"
#include "util/Program.h"

namespace yolkmote {

namespace {
// Milliseconds: of a frame for sequential callbacks, and of the game clock at most in one frame.
constexpr int32_t QUEUE_CALLBACK_INTERVAL = 90, LONGEST_STEP = 10000;
constexpr double COMPLETE_DT = 120;  ///< seconds
constexpr int32_t PURGE_PASSES = 7;
}  // namespace

void Engine::nextFrame() {
  quorral::Display::current().nextFrame();
}

void Engine::update() {
  Impl& s = state();
  s.lastTime = s.currentTime;
  s.currentTime = runtime::getTimer();
  const auto realStep = static_cast<int32_t>(s.currentTime - s.lastTime);
  s.elapsed = isSuspended() ? 0 : realStep;
  if (!isSuspended() && realStep <= 0) return;
  if (s.elapsed > LONGEST_STEP) {
    Logger::info("too long elapsed", s.elapsed, s.currentTime, s.lastTime, s.suspendTime);
    s.elapsed = LONGEST_STEP;
  }
  s.elapsed = static_cast<int32_t>(s.elapsed * quorral::Display::current().timeScale());
  s.now += s.elapsed;

  if (s.elapsed > 0) advanceGame(s.elapsed / 1000.0);
  if (realStep > 0) {
    s.realTimeJuggler.advanceTime(realStep / 1000.0);
    SoundManager::advanceTime(realStep / 1000.0);
  }
  runSequentialCallbacks();
}

void Engine::advanceGame(double seconds) {
  Impl& s = state();
  if (!s.sceneTransitioning) {
    // A scene may stand on the stack twice; it lives through the time once.
    std::set<const BaseScene*> advanced;
    for (const auto& scene : std::vector<Ptr<BaseScene>>(s.sceneStack)) {
      if (scene->isDisposed() || !advanced.insert(scene.get()).second) continue;
      attempt([&] { scene->advanceTime(seconds); });
    }
  }
  LoadingDialog::advanceTime(seconds);
  s.tweenJuggler.advanceTime(seconds);
}

void Engine::runSequentialCallbacks() {
  Impl& s = state();
  // The budget counts from the start of the update; one callback runs in any case.
  do {
    if (s.sequentialCallbacks.empty()) return;
    const auto callback = std::move(s.sequentialCallbacks.front());
    s.sequentialCallbacks.pop_front();
    callback();
  } while (static_cast<int32_t>(runtime::getTimer() - s.currentTime) < QUEUE_CALLBACK_INTERVAL);
}

void Engine::addSequentialCallback(Later<void()> callback) {
  state().sequentialCallbacks.push_back(std::move(callback));
}

void Engine::suspend(bool on, bool focusLost) {
  Impl& s = state();
  // A timer of 0 would read as running.
  s.suspendTime = on ? std::max(runtime::getTimer(), 1u) : 0;
  s.suspendedByFocus = on && focusLost;
  quorral::Display::current().setSuspended(on);
}

void Engine::startAggregateFps() {
  if (state().fpsSampler) return;
  state().fpsSampler = quorral::Display::current().juggler().repeatCall(
      always([] {
        Impl& s = state();
        s.totalFps += static_cast<int32_t>(1000 / std::max(s.currentTime - s.lastTime, 1u));
        ++s.totalCounter;
      }),
      0.1);
}

void Engine::finishAggregateFps() {
  Impl& s = state();
  if (!s.fpsSampler) return;
  std::exchange(s.fpsSampler, nullptr)->cancel();
  const int32_t fps = std::exchange(s.totalFps, 0), count = std::exchange(s.totalCounter, 0);
  Logger::info("totalFPS : {}, totalCounter : {}, average fps : {}, memory : {}", fps, count,
               fps / std::max(count, 1), static_cast<double>(runtime::device::totalMemory()));
}

bool Engine::isSuspended() {
  return state().suspendTime > 0;
}
uint32_t Engine::now() {
  return state().now;
}
int32_t Engine::elapsed() {
  return state().elapsed;
}
uint32_t Engine::currentTime() {
  return state().currentTime;
}
int32_t Engine::serverTimeOffsetSec() {
  return Program::serverTimeOffsetSec();
}
void Engine::setServerTimeOffsetSec(int32_t seconds) {
  Program::setServerTimeOffsetSec(seconds);
}
JugglerEx& Engine::tweenJuggler() {
  return state().tweenJuggler;
}
JugglerEx& Engine::realTimeJuggler() {
  return state().realTimeJuggler;
}

void JugglerEx::purgeWithComplete() {
  for (int32_t pass = 0; !objects().empty(); ++pass) {
    const auto remaining = objects();
    if (pass == PURGE_PASSES) {
      Logger::warn("JugglerEx purgeWithComplete", static_cast<int32_t>(remaining.size()));
      return purge();
    }
    for (const auto& object : remaining) {
      if (!contains(object.get())) continue;
      if (const auto call = std::dynamic_pointer_cast<quorral::DelayedCall>(object))
        call->setRepeatCount(1);
      if (const auto tween = std::dynamic_pointer_cast<quorral::Tween>(object))
        tween->forceFinish();
      try {
        if (!object->isFinished()) object->advanceTime(COMPLETE_DT);
        if (object->isFinished()) remove(object);
      } catch (const std::exception& error) {
        remove(object);
        Engine::traceLog(error);
      }
    }
  }
}

}  // namespace yolkmote
