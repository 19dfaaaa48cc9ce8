/*
 * Turns touches on a picture with a text into presses and a triggered event. Touches go through
 * onTouch to setDown, while changes of picture or enabled state reach showState directly, which
 * works out the whole look anew from the fields. Picture and text sit in an inner sprite, so
 * shrinking that leaves the button's own scale and position alone.
 */
#include "platform/quorral/display/Button.h"

#include "platform/quorral/text/TextField.h"

namespace quorral {

namespace {
constexpr double MAX_DRAG_DISTANCE = 50;  ///< how far a finger may leave a pressed button
constexpr double SCALE_WHEN_DOWN = 0.9;
}  // namespace

const runtime::ClassInfo& Button::classInfo() {
  using B = Button;
  static const runtime::ClassInfo info =
      runtime::Describe<B>("quorral.display.Button", Sprite::classInfo())
          .needsArguments()
          .constructor<Ptr<Texture>>()
          .constructor<Ptr<Texture>, std::string>()
          .constructor<Ptr<Texture>, std::string, Ptr<Texture>>()
          .property("enabled", &B::enabled, &B::setEnabled)
          .property("text", &B::text, &B::setText)
          .property("upState", &B::upState, &B::setUpState)
          .property("downState", &B::downState, &B::setDownState)
          .property("disabledState", &B::disabledState, &B::setDisabledState)
          .property("alphaWhenDisabled", &B::alphaWhenDisabled, &B::setAlphaWhenDisabled);
  return info;
}

// Members are built in the order of the header: the label takes its size from the body, and
// upState is copied into the image before it is moved into its field.
Button::Button(Ptr<Texture> upState, const std::string& text, Ptr<Texture> downState)
    : contents_(addChild(std::make_shared<Sprite>())),
      body_(contents_->addChild(std::make_shared<Image>(upState))),
      label_(contents_->addChild(
          std::make_shared<TextField>(body_->quadWidth(), body_->quadHeight(), text))),
      upState_(std::move(upState)),
      downState_(std::move(downState)) {
  setTouchGroup(true);
  setDynamic(true);
  addEventListener(TouchEvent::TOUCH,
                   [this](Event& event) { onTouch(dynamic_cast<TouchEvent&>(event)); });
}

// Also drops a press under way, since a disabled button ignores the touches that would end it.
void Button::setEnabled(bool enabled) {
  enabled_ = enabled;
  down_ = false;
  showState();
}

const std::string& Button::text() const {
  return label_->text();
}
void Button::setText(const std::string& text) {
  label_->setText(text);
}

void Button::onTouch(const TouchEvent& event) {
  if (!enabled_) return;
  const Touch* touch = event.getTouch(*this);
  if (!touch) return setDown(false);
  if (touch->phase == TouchPhase::BEGAN) {
    // Measured once, before the button shrinks: 100 by 40 at (200, 100) gives a reach of 200 by
    // 140 at (150, 50).
    const Rectangle bounds = getBounds(nullptr);
    reach_ = {bounds.x - MAX_DRAG_DISTANCE, bounds.y - MAX_DRAG_DISTANCE,
              bounds.width + 2 * MAX_DRAG_DISTANCE, bounds.height + 2 * MAX_DRAG_DISTANCE};
    setDown(true);
  } else if (touch->phase == TouchPhase::MOVED) {
    setDown(reach_.contains(touch->globalX, touch->globalY));
  } else if (touch->phase == TouchPhase::ENDED && down_) {
    const bool cancelled = touch->isTaken();
    // The released look is back before listeners run, as they may change the button themselves.
    setDown(false);
    if (!cancelled) dispatchEventWith(Event::TRIGGERED, true);
  }
}

void Button::setDown(bool down) {
  if (std::exchange(down_, down) != down) showState();
}

void Button::showState() {
  const Ptr<Texture>& special = !enabled_ ? disabledState_ : down_ ? downState_ : upState_;
  body_->setTexture(special ? special : upState_);
  contents_->setAlpha(enabled_ ? 1 : alphaWhenDisabled_);
  const double scale = down_ && !downState_ ? SCALE_WHEN_DOWN : 1;
  contents_->setScaleX(scale);
  contents_->setScaleY(scale);
  // Keeps the shrunk contents centred: a body 100 wide at scale 0.9 moves by 0.05 * 100 = 5.
  contents_->setX((1 - scale) / 2 * body_->quadWidth());
  contents_->setY((1 - scale) / 2 * body_->quadHeight());
}

}  // namespace quorral
