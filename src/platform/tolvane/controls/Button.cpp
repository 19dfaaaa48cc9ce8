/*
 * Draws a skin, an icon and a label according to the current state, and turns touches into taps.
 * Touch events set the state through changeState(), which asks for a redraw; refresh() then picks
 * the looks, measures them, resizes the button and lays everything out inside face_. One touch is
 * followed at a time by its id in touchId_, where -1 means that none is.
 */
#include "platform/tolvane/controls/Button.h"

namespace tolvane {

using quorral::Touch;
using quorral::TouchEvent;
using quorral::TouchPhase;

namespace {
constexpr double REACH = 25;  ///< points that a finger may leave the button without letting go
}

const runtime::ClassInfo& Button::classInfo() {
  using B = Button;
  static const runtime::ClassInfo info =
      runtime::Describe<B>("tolvane.controls.Button", Control::classInfo())
          .property("label", &B::label, &B::setLabel)
          .property("labelFormat", &B::labelFormat, &B::setLabelFormat)
          .property("defaultSkin", &B::defaultSkin, &B::setDefaultSkin)
          .property("defaultIcon", &B::defaultIcon, &B::setDefaultIcon)
          .property("gap", &B::gap, &B::setGap)
          .property("paddingTop", &B::paddingTop, &B::setPaddingTop)
          .property("paddingBottom", &B::paddingBottom, &B::setPaddingBottom)
          .property("scaleWhenDown", &B::scaleWhenDown, &B::setScaleWhenDown);
  return info;
}

Button::Button()
    : face_(std::make_shared<quorral::Sprite>()),
      labelFormat_(std::make_shared<quorral::TextFormat>("", 20)) {
  // The looks change under the finger, so the touch belongs to the button itself.
  face_->setTouchable(false);
  addPart(face_, 0);
  // The format is handed out by labelFormat() and may outlive the button, hence the guard.
  labelFormat_->addEventListener(Event::CHANGE, runtime::guard(this, [this] { invalidate(); }));
  addEventListener(TouchEvent::TOUCH,
                   [this](Event& event) { onTouch(dynamic_cast<TouchEvent&>(event)); });
  // The end of a press may not reach a button that has left the stage, so the press is dropped
  // here. A disabled button keeps its disabled look.
  addEventListener(Event::REMOVED_FROM_STAGE, [this] {
    touchId_ = -1;
    if (enabled()) changeState(UP);
  });
}

// Settings

void Button::setEnabled(bool enabled) {
  if (enabled == this->enabled()) return;
  Control::setEnabled(enabled);
  // A press that began before the switch must not end in a tap after it.
  touchId_ = -1;
  changeState(enabled ? UP : DISABLED);
}

// Copies into the button's own format object, the one that the constructor listens to. Null
// changes nothing.
void Button::setLabelFormat(const Ptr<quorral::TextFormat>& format) {
  if (format) labelFormat_->copyFrom(*format);
}

void Button::setSkinForState(const std::string& state, Ptr<DisplayObject> skin) {
  skins_.set(state, std::move(skin));
  invalidate();
}

void Button::setIconForState(const std::string& state, Ptr<DisplayObject> icon) {
  icons_.set(state, std::move(icon));
  invalidate();
}

// Touches

void Button::changeState(const std::string& state) {
  if (state_ == state) return;
  state_ = state;
  invalidate();
}

void Button::trigger() {
  dispatchEventWith(Event::TRIGGERED, true);
}

void Button::onTouch(const TouchEvent& event) {
  if (!enabled()) return;
  if (const Touch* touch = event.getTouch(*this, TouchPhase::BEGAN)) {
    touchId_ = touch->id;
    return changeState(DOWN);
  }
  // Without a press to follow, the state depends only on whether something hovers over the button.
  if (touchId_ < 0) return changeState(event.getTouch(*this, TouchPhase::HOVER) ? HOVER : UP);
  if (const Touch* touch = event.getTouch(*this, {}, touchId_)) follow(*touch);
}

void Button::follow(const Touch& touch) {
  const Point at = touch.getLocation(this);
  // In the button's own coordinates: one of 100 by 40 is reached from -25 to 125 across and from
  // -25 to 65 down.
  const Rectangle reach = {-REACH, -REACH, size().width + 2 * REACH, size().height + 2 * REACH};
  const bool presses = !touch.isTaken() && reach.contains(at);
  if (touch.phase != TouchPhase::ENDED) {
    // A press that another has taken over doesn't come back.
    if (touch.isTaken()) touchId_ = -1;
    // A finger that strays too far shows the button as up, but touchId_ stays, so coming back
    // presses it again.
    return changeState(presses ? DOWN : UP);
  }
  // The press is over before trigger() runs, so listeners find the button up and free for another
  // touch.
  touchId_ = -1;
  changeState(UP);
  if (presses) trigger();
}

// Look

void Button::refresh() {
  const Ptr<DisplayObject> skin = skins_.show(*face_, looks()), icon = icons_.show(*face_, looks());
  // Keeps the rule that text_ exists exactly when the label isn't empty.
  if (label_.empty() != !text_) {
    if (text_) text_->removeFromParent(true);
    text_ = label_.empty() ? nullptr : std::make_shared<quorral::TextField>();
    if (text_) text_->setWordWrap(false);
  }
  // The skin counts with its size from before stretching; its present size would keep a button
  // that was once large from shrinking.
  Size content = skin ? skins_.naturalSize(*skin) : Size();
  const Size text = textSize();
  const double gap = icon && text_ ? gap_ : 0;
  const Size inner = {text.width + gap + (icon ? icon->width() : 0),
                      std::max(text.height, icon ? icon->height() : 0)};
  // Padding counts only around a label or an icon. With a skin of 120 by 40, a label 30 high and
  // paddings of 10 and 10, the height becomes 50.
  if (inner.height > 0) {
    content.width = std::max(content.width, inner.width);
    content.height = std::max(content.height, inner.height + paddingTop_ + paddingBottom_);
  }
  // Comes before the layout below, which fills whatever size() results from it.
  resize(content);

  if (skin) {
    face_->addChildAt(skin, 0);
    fit(*skin, size().width, size().height);
  }
  arrangeLabel(icon.get());
  // Shifting by half the growth keeps the middle in place: at a width of 100 and a scale of 1.1, x
  // is -5.
  const double scale = state_ == DOWN ? scaleWhenDown_ : 1;
  face_->setScaleX(scale);
  face_->setScaleY(scale);
  face_->setX(size().width * (1 - scale) / 2);
  face_->setY(size().height * (1 - scale) / 2);
}

Size Button::textSize() {
  if (!text_) return {};
  text_->setText(label_);
  text_->setFormat(labelFormat_);
  text_->setAutoSize("bothDirections");
  // Some fonts tell the bounds of the ink, but need room for whole letters.
  const double size = labelFormat_->size();
  // At size 20, a measured width of 63.2 becomes 74, and the height is at least 25.
  return {std::ceil(text_->width() + size / 2), std::max(text_->height(), size * 1.25)};
}

void Button::arrangeLabel(DisplayObject* icon) {
  // Middle of the area between the paddings: with a height of 40 and 10 on top only it is 25, so
  // an icon 24 high starts at 13.
  const double middle = (size().height + paddingTop_ - paddingBottom_) / 2;
  const double iconWidth = icon ? icon->width() + (text_ ? gap_ : 0) : 0;
  if (text_) {
    // Composed again in the room that there is, so that the format's alignment counts.
    face_->addChild(text_);
    text_->setAutoSize("none");
    text_->setWidth(std::max(size().width - iconWidth, 1.0));
    text_->setHeight(std::max(size().height - paddingTop_ - paddingBottom_, 1.0));
    text_->setX(iconWidth);
    text_->setY(paddingTop_);
  }
  if (!icon) return;
  face_->addChild(icon->self());
  icon->setX(text_ ? 0 : (size().width - icon->width()) / 2);
  icon->setY(middle - icon->height() / 2);
}

void Button::Looks::set(const std::string& state, Ptr<DisplayObject> object) {
  if (!object) {
    byState_.erase(state);
    return;
  }
  // A control has to be laid out before its width and height can be recorded as the natural ones.
  if (auto* control = dynamic_cast<Control*>(object.get())) control->validate();
  const Size size = {object->width(), object->height()};
  byState_[state] = {std::move(object), size};
}

Ptr<DisplayObject> Button::Looks::find(const std::string& state) const {
  const auto look = byState_.find(state);
  return look == byState_.end() ? nullptr : look->second.object;
}

Ptr<DisplayObject> Button::Looks::show(quorral::Sprite& face,
                                       const std::vector<std::string>& states) {
  Ptr<DisplayObject> chosen;
  // A state without a look of its own falls through to the next name, in the end to the default
  // under "".
  for (size_t i = 0; i < states.size() && !chosen; ++i) chosen = find(states[i]);
  // Also takes out a look that set() has replaced or erased, as shown_ still holds it until now.
  if (shown_ && shown_ != chosen) shown_->removeFromParent();
  shown_ = chosen;
  if (shown_ && shown_->parent() != &face) face.addChild(shown_);
  return shown_;
}

Size Button::Looks::naturalSize(const DisplayObject& object) const {
  for (const auto& [state, look] : byState_) {
    if (look.object.get() == &object) return look.size;
  }
  return {};
}

}  // namespace tolvane
