#include "engine/motion/WipeEffect.h"

#include "engine/Engine.h"
#include "vorel/core/EaseTransitions.h"
#include "vorel/display/TextureMaskStyle.h"

namespace yolkmote {

namespace {
/// A scale at which the stencil covers far more than the screen.
constexpr double WHOLE_SCREEN = 25;
constexpr double WIPE_TIME = 0.7;
}  // namespace

void WipeEffect::setup() {
  stencil_ = std::make_shared<quorral::Image>(Engine::assetManager().getTexture("assets-wipe"));
  stencil_->setStyle(std::make_shared<vorel::TextureMaskStyle>());
  stencil_->setTouchable(false);
  stencil_->alignPivot();
  stencil_->setPivotY(stencil_->pivotY() + 20);
}

void WipeEffect::fit() {
  stencil_->setX(Engine::sceneX() + Engine::sceneWidth() / 2.0);
  stencil_->setY(Engine::sceneY() + Engine::sceneHeight() / 2.0);
}

void WipeEffect::wipe(quorral::DisplayObjectContainer& root, bool opens, Later<void()> callback) {
  quorral::Display::current().setSkipUnchangedFrames(false);
  if (scaling_) {
    scaling_->forceFinish();
    scaling_->advanceTime(0.001);
  }
  fit();
  stencil_->setTouchable(!opens);
  root.setMask(stencil_);
  scale(root, opens, std::move(callback));
}

void WipeEffect::scale(quorral::DisplayObjectContainer& root, bool opens, Later<void()> callback) {
  const double from = opens ? 0 : WHOLE_SCREEN;
  stencil_->setScaleX(from);
  stencil_->setScaleY(from);
  using vorel::EaseTransitions;
  scaling_ = std::make_shared<quorral::Tween>(
      stencil_, WIPE_TIME, opens ? EaseTransitions::EASE_IN_SINE : EaseTransitions::EASE_OUT_SINE);
  scaling_->scaleTo(opens ? WHOLE_SCREEN : 0);
  scaling_->onComplete = always([this, &root, opens, callback] {
    if (opens && root.mask() == stencil_) root.setMask(nullptr);
    callback();
  });
  Engine::tweenJuggler().add(scaling_);
}

void WipeEffect::close(quorral::DisplayObjectContainer& root, Later<void()> callback) {
  wipe(root, false, std::move(callback));
}

void WipeEffect::open(quorral::DisplayObjectContainer& root, Later<void()> callback) {
  wipe(root, true, std::move(callback));
}

void WipeEffect::openWithDelay(quorral::DisplayObjectContainer& root, double seconds,
                               Later<void()> callback) {
  stencil_->setScaleX(0);
  stencil_->setScaleY(0);
  quorral::Display::current().juggler().delayCall(
      always([this, &root, callback] { scale(root, true, callback); }), seconds);
}

void WipeEffect::finish(quorral::DisplayObjectContainer& root) {
  if (root.mask() == stencil_) root.setMask(nullptr);
  stencil_->setTouchable(false);
}

}  // namespace yolkmote
