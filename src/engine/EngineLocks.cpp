// Input locks, the loading overlay and stage touches.
#include "engine/EngineState.h"
#include "engine/LoadingDialog.h"
#include "engine/YolkmoteTouchProcessor.h"
#include "platform/quorral/display/Button.h"
#include "platform/quorral/events/SwipeRecognizer.h"
#include "platform/runtime/Device.h"
#include "vorel/display/ContainerButton.h"

namespace yolkmote {

namespace {
YolkmoteTouchProcessor& processor() {
  return static_cast<YolkmoteTouchProcessor&>(quorral::Display::current().touchProcessor());
}

/// Leaves alone what is no button.
void setButtonEnabled(quorral::DisplayObject& object, bool enabled) {
  if (auto* container = dynamic_cast<vorel::ContainerButton*>(&object)) {
    container->setEnableWithDrawCache(enabled);
  } else if (auto* picture = dynamic_cast<vorel::PressButton*>(&object)) {
    picture->setEnabled(enabled);
  } else if (auto* plain = dynamic_cast<quorral::Button*>(&object)) {
    plain->setEnabled(enabled);
  }
}
}  // namespace

void Engine::lockTouchInput(const LockKey& key) {
  state().inputLocks.insert(key);
  processor().lockTouchInput();
}

void Engine::unlockTouchInput(const LockKey& key) {
  state().inputLocks.erase(key);
  if (state().inputLocks.empty()) processor().unlockTouchInput();
}

void Engine::unlockTouchInputForce() {
  state().inputLocks.clear();
  processor().unlockTouchInput();
}

void Engine::lockWhileLoading() {
  if (state().sceneTransitioning) lockTouchInput(classKey<Engine>());
}

bool Engine::isTouchInputLocked() {
  return processor().isTouchInputLocked();
}
bool Engine::hasLocks() {
  return !state().inputLocks.empty() || !state().loadingLocks.empty();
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
  removeTouchStageCallback(key);
  state().touchStageCallbacks.emplace_back(key, std::move(callback));
}

void Engine::removeTouchStageCallback(const LockKey& key) {
  std::erase_if(state().touchStageCallbacks, [&](const auto& entry) { return entry.first == key; });
}

void Engine::onStageTouch(Event& event) {
  const auto& touches = static_cast<quorral::TouchEvent&>(event).touches;
  if (touches.empty()) return;
  for (const auto& [key, callback] : std::vector(state().touchStageCallbacks)) callback(touches[0]);
}

void Engine::setDisabledExceptSpecificButton(
    quorral::DisplayObjectContainer& parent, bool flag,
    const std::vector<const quorral::DisplayObject*>& buttons) {
  for (const auto& child : std::vector<Ptr<quorral::DisplayObject>>(parent.children())) {
    const bool chosen = std::find(buttons.begin(), buttons.end(), child.get()) != buttons.end();
    setButtonEnabled(*child, chosen ? !flag : flag);
    const auto container = std::dynamic_pointer_cast<quorral::DisplayObjectContainer>(child);
    if (container && !chosen) setDisabledExceptSpecificButton(*container, flag, buttons);
  }
}

}  // namespace yolkmote
