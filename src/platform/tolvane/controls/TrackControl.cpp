#include "platform/tolvane/controls/TrackControl.h"

#include "platform/quorral/core/Display.h"
#include "platform/tolvane/core/DragClaim.h"

namespace tolvane {

using quorral::Touch;
using quorral::TouchEvent;
using quorral::TouchPhase;

const runtime::ClassInfo& TrackControl::classInfo() {
  using T = TrackControl;
  static const runtime::ClassInfo info =
      runtime::Describe<T>("tolvane.controls.TrackControl", RangeControl::classInfo())
          .property("trackLayoutMode", &T::trackLayoutMode, &T::setTrackLayoutMode);
  return info;
}

TrackControl::TrackControl() {
  addEventListener(TouchEvent::TOUCH,
                   [this](Event& event) { onTouch(dynamic_cast<TouchEvent&>(event)); });
  addEventListener(Event::ENTER_FRAME, [this] {
    if (touchId_ >= 0 && !quorral::Display::current().touchProcessor().isDown(touchId_)) endDrag();
  });
}

void TrackControl::initialize() {
  minimumTrack_ = addChild(std::make_shared<Button>());
  maximumTrack_ = addChild(std::make_shared<Button>());
  thumb_ = addChild(std::make_shared<Button>());
}

double TrackControl::thumbLength() const {
  return isVertical() ? thumb_->size().height : thumb_->size().width;
}

double TrackControl::thumbStart() const {
  const auto [from, to] = trackEnds();
  const double room = std::max(to - from - thumbLength(), 0.0);
  return from + room * (isReversed() ? 1 - ratio() : ratio());
}

void TrackControl::lay(Control& part, double from, double to) {
  const double along = std::max(to - from, 0.0);
  // A part that fits keeps a size that follows its skin.
  if (along != (isVertical() ? part.size().height : part.size().width))
    isVertical() ? part.setHeight(along) : part.setWidth(along);
  part.validate();
  const double across = (breadth() - (isVertical() ? part.size().width : part.size().height)) / 2;
  part.setX(isVertical() ? across : from);
  part.setY(isVertical() ? from : across);
}

void TrackControl::refresh() {
  for (const auto& part : {minimumTrack_, maximumTrack_, thumb_}) part->validate();
  const auto across = [&](const Control& part) {
    return isVertical() ? part.size().width : part.size().height;
  };
  constexpr double USUAL_LENGTH = 160;
  const double broad = std::max({across(*minimumTrack_), across(*maximumTrack_), across(*thumb_)});
  resize(isVertical() ? Size{broad, USUAL_LENGTH} : Size{USUAL_LENGTH, broad});

  const double start = thumbStart(), middle = start + thumbLength() / 2;
  const bool split = trackLayoutMode_ == "split";
  maximumTrack_->setVisible(split);
  if (split) {
    lay(isReversed() ? *maximumTrack_ : *minimumTrack_, 0, middle);
    lay(isReversed() ? *minimumTrack_ : *maximumTrack_, middle, length());
  } else {
    lay(*minimumTrack_, 0, length());
  }
  lay(*thumb_, start, start + thumbLength());
}

void TrackControl::onTouch(const TouchEvent& event) {
  if (!enabled() || !thumb_) return;
  if (const Touch* touch = event.getTouch(*this, TouchPhase::BEGAN); touch && touchId_ < 0) {
    // A slider in a list moves its thumb and not the list.
    if (!dragClaim::take(touch->id, *this)) return;
    touchId_ = touch->id;
    const Point at = touch->getLocation(this);
    const double place = isVertical() ? at.y : at.x, start = thumbStart();
    const bool onThumb = place >= start && place < start + thumbLength();
    grip_ = onThumb ? place - start : thumbLength() / 2;
    return dragTo(*touch);
  }
  const Touch* touch = touchId_ >= 0 ? event.getTouch(*this, {}, touchId_) : nullptr;
  if (!touch) return;
  dragTo(*touch);
  if (touch->phase == TouchPhase::ENDED) endDrag();
}

void TrackControl::endDrag() {
  dragClaim::release(touchId_, *this);
  touchId_ = -1;
}

void TrackControl::dragTo(const Touch& touch) {
  const auto [from, to] = trackEnds();
  const double room = to - from - thumbLength();
  if (room <= 0) return;
  const Point at = touch.getLocation(this);
  const double share = std::clamp(((isVertical() ? at.y : at.x) - grip_ - from) / room, 0.0, 1.0);
  setValue(minimum() + (isReversed() ? 1 - share : share) * (maximum() - minimum()));
}

}  // namespace tolvane
