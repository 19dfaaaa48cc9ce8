#include "vorel/display/PressButton.h"

#include <stdexcept>

#include "platform/quorral/core/Display.h"
#include "platform/runtime/Window.h"
#include "vorel/core/VorelGlobal.h"
#include "vorel/util/QuorralUtil.h"

namespace vorel {

using quorral::Event;
using quorral::Touch;
using quorral::TouchEvent;
using quorral::TouchPhase;
using quorral::Tween;

namespace {
constexpr double GROW_SECONDS = 0.08, SHRINK_SECONDS = 0.05;
/// Points between two touch events that count as a quick move.
constexpr double QUICK_MOVE = 4;
}  // namespace

const runtime::ClassInfo& PressButton::classInfo() {
  using B = PressButton;
  static const runtime::ClassInfo info =
      runtime::Describe<B>("vorel.display.PressButton", Sprite::classInfo())
          .property("state", &B::state, &B::setState)
          .property("enabled", &B::enabled, &B::setEnabled)
          .property("alphaWhenDisabled", &B::alphaWhenDisabled, &B::setAlphaWhenDisabled)
          .property("buttonType", &B::buttonType, &B::setButtonType)
          .property("index", &B::index);
  return info;
}

PressButton::PressButton() {
  setDynamic(true);
  addEventListener(TouchEvent::TOUCH,
                   [this](Event& event) { onTouch(dynamic_cast<TouchEvent&>(event)); });
  addEventListener(Event::REMOVED_FROM_STAGE, [this] { settle(); });
  setHitMargin(HITMARGIN_HORIZONTAL, HITMARGIN_VERTICAL_UPPER);
}

void PressButton::dispose() {
  if (isDisposed()) return;
  stopMotion();
  helperObject.reset();
  Sprite::dispose();
}

void PressButton::setButtonType(const std::string& name) {
  const auto type = std::find(std::begin(TYPE_STRINGS), std::end(TYPE_STRINGS), name);
  if (type != std::end(TYPE_STRINGS)) type_ = type - std::begin(TYPE_STRINGS);
}

void PressButton::setHitMargin(int32_t horizontal, int32_t vertical) {
  if (VorelGlobal::isBuilderMode() || !VorelGlobal::engine()->isMobilePlatform()) return;
  marginHorizontal_ = horizontal;
  marginUpper_ = marginLower_ = vertical;
}

Ptr<DisplayObject> PressButton::hitTest(const Point& local) {
  if (!visible() || !touchable() || !hitTestMask(local)) return nullptr;
  if (auto child = Sprite::hitTest(local)) return child;
  const Rectangle area = {-static_cast<double>(marginHorizontal_),
                          -static_cast<double>(marginUpper_), faceWidth() + 2 * marginHorizontal_,
                          faceHeight() + marginUpper_ + marginLower_};
  return area.contains(local) ? self() : nullptr;
}

// States

void PressButton::setState(const std::string& state) {
  const bool wasDown = state_ == "down";
  if (state == "down") {
    state_ = state;
    press();
  } else if (state == "up") {
    state_ = state;
    if (std::exchange(wasDisabled_, false)) showEnabled();
    release();
  } else if (state == "disabled") {
    state_ = state;
    wasDisabled_ = true;
    if (wasDown) release();
    showDisabled();
  } else if (state == "over") {
    state_ = state;
  } else {
    throw std::invalid_argument("Invalid button state: " + state);
  }
}

void PressButton::setEnabled(bool enabled) {
  if (std::exchange(enabled_, enabled) == enabled) return;
  setState(enabled ? "up" : "disabled");
  setRequiresRedraw();
}

void PressButton::setAlphaWhenDisabled(double alpha) {
  alphaWhenDisabled_ = alpha;
  if (state_ == "disabled") showDisabled();
}

void PressButton::press() {
  move(Motion::GROW);
}
void PressButton::release() {
  move(Motion::SHRINK);
}

// Touches

void PressButton::onTouch(TouchEvent& event) {
  quorral::Display::current().window().showHand(enabled_ && event.interactsWith(*this));
  if (stopPropagation_) event.stopPropagation();
  if (enabled_) handleTouch(findTouch(event));
}

const Touch* PressButton::findTouch(const TouchEvent& event) const {
  return event.getTouch(*this);
}

void PressButton::handleTouch(const Touch* touch) {
  if (!touch) {
    if (state_ == "down") setState("up");
    return;
  }
  switch (touch->phase) {
    case TouchPhase::HOVER:
      return setState("over");
    case TouchPhase::BEGAN:
      watch(*touch);
      return state_ == "down" ? void() : beginPress();
    case TouchPhase::MOVED:
      return follow(*touch);
    case TouchPhase::ENDED:
      touchId_ = -1;
      return state_ == "down" ? complete(*touch) : void();
    case TouchPhase::STATIONARY:
      return;
  }
}

void PressButton::watch(const Touch& touch) {
  touchId_ = touch.id;
  if (std::exchange(watches_, true)) return;
  addEventListener(Event::ENTER_FRAME, [this] {
    if (touchId_ < 0 || quorral::Display::current().touchProcessor().isDown(touchId_)) return;
    touchId_ = -1;
    loseTouch();
  });
}

void PressButton::loseTouch() {
  if (state_ == "down") setState("up");
}

void PressButton::beginPress() {
  const double reach = QuorralUtil::findParentScroller(parent()) ? MAX_DRAG_DIST2 : MAX_DRAG_DIST;
  const Rectangle bounds = getBounds(nullptr);
  triggerBounds_ = {bounds.x - reach, bounds.y - reach, bounds.width + 2 * reach,
                    bounds.height + 2 * reach};
  if (parent()) placeAtPress_ = parent()->localToGlobal({0, 0});
  setState("down");
}

void PressButton::follow(const Touch& touch) {
  if (cancelOnMove_) {
    const Point movement = touch.getMovement(parent());
    if (std::abs(movement.x) > QUICK_MOVE || std::abs(movement.y) > QUICK_MOVE)
      touch.cancelled = true;
    return;
  }
  const bool inside = triggerBounds_.contains(touch.globalX, touch.globalY);
  const bool scrolls = QuorralUtil::findParentScroller(parent()) != nullptr;
  if (state_ == "down") {
    // What scrolls carries everything that it holds, so the button's surroundings tell of it.
    const Point place = parent() ? parent()->localToGlobal({0, 0}) : placeAtPress_;
    const bool carried = scrolls && QuorralUtil::distance(place.x, place.y, placeAtPress_.x,
                                                          placeAtPress_.y) > DRAG_DRIFT;
    const bool left = !inside && !(scrolls && heldInScroller_);
    if (left || carried) setState("up");
  } else if (state_ == "up" && inside && !scrolls) {
    setState("down");
  }
}

void PressButton::complete(const Touch& touch) {
  const bool cancelled = touch.cancelled;
  setState("up");
  if (auto* sounds = VorelGlobal::soundManager()) sounds->playEffect(TYPE_SOUND_EFFECT[type_]);
  if (!cancelled) dispatchEventWith(Event::TRIGGERED, true);
}

// Motions

bool PressButton::startNamedTween(const std::string& name) {
  auto* tweens = VorelGlobal::tweenAnimator();
  return tweens && tweens->startItselfWithoutFinish(self(), name);
}

void PressButton::setBuiltInTweens(bool enable) {
  if (!enable) settle();
  builtInTweens_ = enable;
}

void PressButton::move(Motion motion) {
  if (motion_ == motion) return;
  stopMotion();
  if (startNamedTween(motion == Motion::GROW ? "pressed" : "released")) return;
  if (auto* tweens = VorelGlobal::tweenAnimator()) tweens->finishTween(self());
  if (builtInTweens_) startTween(motion);
}

void PressButton::startTween(Motion motion) {
  const double width = faceWidth() * scaleX(), height = faceHeight() * scaleY();
  if (!(width > 0 && height > 0)) return;
  const auto part = pressedPart();
  const bool grows = motion == Motion::GROW;
  const double scale = grows ? std::min((PRESSED_EXPAND_PIXELS + width) / width,
                                        (PRESSED_EXPAND_PIXELS + height) / height)
                             : 1;
  const Point rest = restingPlace();
  const auto tween =
      std::make_shared<Tween>(part, grows ? GROW_SECONDS : SHRINK_SECONDS, "easeOutBack");
  tween->scaleTo(scale);
  // About the middle of the face, wherever the pivot lies.
  tween->moveTo(rest.x + (1 - scale) * (faceWidth() / 2 - part->pivotX()),
                rest.y + (1 - scale) * (faceHeight() / 2 - part->pivotY()));
  tween->onComplete = guard(this, [this, grows] {
    motion_ = Motion::NONE;
    grown_ = grows;
  });
  motion_ = motion;
  grown_ = true;
  tween_ = tween;
  quorral::Display::current().juggler().add(tween);
}

void PressButton::stopMotion() {
  if (const auto tween = tween_.lock()) tween->cancel();
  tween_.reset();
  motion_ = Motion::NONE;
}

void PressButton::settle() {
  stopMotion();
  if (!std::exchange(grown_, false)) return;
  const auto part = pressedPart();
  const Point rest = restingPlace();
  part->setScaleX(1);
  part->setScaleY(1);
  part->setX(rest.x);
  part->setY(rest.y);
}

}  // namespace vorel
