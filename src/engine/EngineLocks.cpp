// Input locks, the loading overlay and stage touches.
#include "engine/EngineState.h"
#include "engine/LoadingDialog.h"
#include "engine/YolkmoteTouchProcessor.h"
#include "platform/quorral/events/SwipeRecognizer.h"
#include "platform/runtime/Window.h"
#include "ui/dialogs/MessageDialog.h"

namespace yolkmote {

namespace {
YolkmoteTouchProcessor& processor() {
  return static_cast<YolkmoteTouchProcessor&>(quorral::Display::current().touchProcessor());
}
}  // namespace

void Engine::lockTouchInput(const LockKey& key) {
  state().inputLocks.insert(key);
  processor().lockTouchInput();
  MessageDialog::stayInReach();
}

void Engine::unlockTouchInput(const LockKey& key) {
  state().inputLocks.erase(key);
  if (state().inputLocks.empty()) processor().unlockTouchInput();
}

void Engine::unlockTouchInputForce() {
  state().inputLocks.clear();
  processor().unlockTouchInput();
}

bool Engine::isTouchInputLocked() {
  return processor().isTouchInputLocked();
}
void Engine::cancelTouches() {
  processor().cancelTouches();
}

void Engine::setSwipeGestureDefaultParam(quorral::SwipeRecognizer& recognizer) {
  recognizer.directions = quorral::SwipeRecognizer::RIGHT | quorral::SwipeRecognizer::LEFT;
  recognizer.minDistance = INT32_MAX;
  recognizer.minSpeed = 8 * runtime::device::screenDensity() / 6 / 500;
}

void Engine::showLoading(const LockKey& key, bool loadingMode) {
  if (loadingMode) LoadingDialog::setLoadingMode(true);
  LoadingDialog::show();
  lockTouchInput(key);
  state().loadingLocks.insert(key);
}

void Engine::hideLoading(const LockKey& key) {
  unlockTouchInput(key);
  state().loadingLocks.erase(key);
  if (state().loadingLocks.empty()) LoadingDialog::hide();
}

void Engine::hideLoadingForce() {
  state().loadingLocks.clear();
  LoadingDialog::hide();
}

void Engine::showLoadingWithoutLock() {
  LoadingDialog::show(false);
}

void Engine::addTouchStageCallback(const LockKey& key, TouchCallback callback) {
  state().touchStageCallbacks[key] = std::move(callback);
}

void Engine::removeTouchStageCallback(const LockKey& key) {
  state().touchStageCallbacks.erase(key);
}

void Engine::onStageTouch(Event& event) {
  const auto& touches = static_cast<quorral::TouchEvent&>(event).touches;
  if (touches.empty()) return;
  for (const auto& [key, callback] : std::map(state().touchStageCallbacks)) callback(touches[0]);
}

void Engine::setDisabledExceptSpecificButton(
    quorral::DisplayObjectContainer& parent, bool flag,
    const std::vector<const quorral::DisplayObject*>& buttons) {
  for (const auto& child : std::vector<Ptr<quorral::DisplayObject>>(parent.children())) {
    const bool chosen = std::find(buttons.begin(), buttons.end(), child.get()) != buttons.end();
    // Buttons of every kind, and nothing else, describe this property.
    if (const auto* enabled = child->classOf().find("enabled"))
      enabled->set(*child, chosen ? !flag : flag);
    const auto container = std::dynamic_pointer_cast<quorral::DisplayObjectContainer>(child);
    if (container && !chosen) setDisabledExceptSpecificButton(*container, flag, buttons);
  }
}

}  // namespace yolkmote
