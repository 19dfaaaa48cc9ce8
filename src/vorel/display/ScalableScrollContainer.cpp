#include "vorel/display/ScalableScrollContainer.h"

namespace vorel {

using quorral::DisplayObject;
using quorral::Event;
using quorral::Point;
using quorral::Touch;
using quorral::TouchEvent;
using quorral::TouchPhase;

namespace {

constexpr double FASTEST = 25;  ///< points per frame
constexpr double FRICTION = 0.04, REST = 0.03;
constexpr double SCROLLING_DECAY = 0.5, SCROLLING_DISTANCE = 5;

/// Where the moving part has to lie, along one axis, so that the picture in it reaches the
/// container's near margin and, if it is long enough, the far one.
double revised(double place, double pivot, double from, double size, double room, double near,
               double far) {
  const double start = from + place - pivot;
  if (start >= near) return pivot - from + near;
  if (std::abs(start - room) >= size + far) return pivot - (from + size) + room - far;
  return place;
}

/// The scale after a pinch step, still without its lower limit.
double pinched(double scale, double ratio) {
  const double next = scale * ratio;
  return next < scale || next <= 1 ? next : std::min(scale, 1.0);
}

Point middle(const Point& a, const Point& b) {
  return {(a.x + b.x) / 2, (a.y + b.y) / 2};
}
double distance(const Point& a, const Point& b) {
  return std::hypot(a.x - b.x, a.y - b.y);
}

}  // namespace

const runtime::ClassInfo& ScalableScrollContainer::classInfo() {
  using S = ScalableScrollContainer;
  static const runtime::ClassInfo info =
      runtime::Describe<S>("vorel.display.ScalableScrollContainer",
                           tolvane::ScrollContainer::classInfo())
          .property("useSwipe", &S::useSwipe);
  return info;
}

ScalableScrollContainer::ScalableScrollContainer() {
  // The touches are this container's own.
  setInteractionMode("mouse");
  addEventListener(TouchEvent::TOUCH,
                   [this](Event& event) { onTouch(dynamic_cast<TouchEvent&>(event)); });
  addEventListener(Event::ENTER_FRAME, [this] { advance(); });
}

void ScalableScrollContainer::refresh() {
  if (!target_) ScrollContainer::refresh();
}

void ScalableScrollContainer::updateViewPort() {
  viewPort()->invalidate();
  viewPort()->validate();
}

void ScalableScrollContainer::setup(const runtime::Ptr<quorral::Sprite>& target) {
  setHorizontalScrollPolicy("off");
  setVerticalScrollPolicy("off");
  setHasElasticEdges(false);
  setClipContent(false);
  validate();
  target_ = target;
  updateViewPort();
  auto& part = *viewPort();
  const Point center = {part.size().width / 2, part.size().height / 2};
  part.setPivotX(center.x);
  part.setPivotY(center.y);
  part.setX(size().width / 2);
  part.setY(size().height / 2);
  mask_ = std::make_shared<quorral::Quad>(size().width, size().height);
  part.setMask(mask_);
  target_->alignPivot();
  target_->setX(center.x);
  target_->setY(center.y);
  readTargetBounds();
  placeMask();
}

void ScalableScrollContainer::readTargetBounds() {
  targetBounds_ = target_->getBounds(viewPort().get());
}

void ScalableScrollContainer::placeMask() {
  mask_->setX(viewPort()->pivotX() - viewPort()->x());
  mask_->setY(viewPort()->pivotY() - viewPort()->y());
}

void ScalableScrollContainer::setTargetPadding(double left, double right, double top,
                                               double bottom) {
  left_ = left;
  right_ = right;
  top_ = top;
  bottom_ = bottom;
  reviseInTarget();
}

void ScalableScrollContainer::reviseInTarget() {
  if (!target_) return;
  auto& part = *viewPort();
  const quorral::Rectangle& b = targetBounds_;
  part.setX(revised(part.x(), part.pivotX(), b.x, b.width, size().width, left_, right_));
  part.setY(revised(part.y(), part.pivotY(), b.y, b.height, size().height, top_, bottom_));
  placeMask();
}

void ScalableScrollContainer::manualScalable(double scale) {
  if (!target_ || target_->scaleX() == 0 || target_->scaleY() == 0) return;
  auto& part = *viewPort();
  const double growthX = scale / target_->scaleX() - 1, growthY = scale / target_->scaleY() - 1;
  part.setX(part.x() + growthX * (part.x() - pivotX()));
  part.setY(part.y() + growthY * (part.y() - pivotY()));
  target_->setScaleX(scale);
  target_->setScaleY(scale);
  if (target_->width() > size().width || target_->height() > size().height) readTargetBounds();
  reviseInTarget();
}

void ScalableScrollContainer::finishTouch() {
  if (state_ != State::DISABLED) state_ = State::NONE;
}

void ScalableScrollContainer::disable(bool disabled) {
  state_ = disabled ? State::DISABLED : State::NONE;
}

bool ScalableScrollContainer::isScrolling() const {
  return state_ == State::MOVE && std::max(decay_.x, decay_.y) > SCROLLING_DECAY &&
         std::max(std::abs(delta_.x), std::abs(delta_.y)) > SCROLLING_DISTANCE;
}

void ScalableScrollContainer::advance() {
  reviseInTarget();
  if (state_ != State::MOVE || (decay_.x < REST && decay_.y < REST)) return;
  viewPort()->setX(viewPort()->x() + delta_.x * decay_.x);
  viewPort()->setY(viewPort()->y() + delta_.y * decay_.y);
  decay_ = {decay_.x * (1 - FRICTION), decay_.y * (1 - FRICTION)};
  if (decay_.x < REST && decay_.y < REST) finishTouch();
}

void ScalableScrollContainer::onTouch(TouchEvent& event) {
  if (state_ == State::DISABLED || !target_) return;
  if (event.getTouch(*this, TouchPhase::ENDED)) {
    if (state_ == State::SCALE) {
      finishTouch();
    } else {
      auto* touched = dynamic_cast<DisplayObject*>(event.target);
      dispatchEventWith(Event::TRIGGERED, false, touched ? touched->self() : nullptr);
    }
  }
  if (event.getTouches(*this, TouchPhase::BEGAN).size() == 1 && state_ != State::MOVE)
    state_ = State::MOVE;
  const auto moved = event.getTouches(*this, TouchPhase::MOVED);
  if (moved.size() == 1 && state_ == State::MOVE) {
    const Point movement = moved[0]->getMovement(viewPort().get());
    delta_ = {std::clamp(movement.x, -FASTEST, FASTEST), std::clamp(movement.y, -FASTEST, FASTEST)};
    decay_ = {1, 1};
  } else if (useSwipe && moved.size() == 2) {
    pinch(*moved[0], *moved[1]);
  }
}

void ScalableScrollContainer::pinch(const Touch& first, const Touch& second) {
  const DisplayObject* part = viewPort().get();
  if (state_ != State::SCALE) {
    state_ = State::SCALE;
    // The picture scales about the fingers from now on.
    const Point pivot = middle(first.getPreviousLocation(target_.get()),
                               second.getPreviousLocation(target_.get())),
                place = middle(first.getLocation(part), second.getLocation(part));
    target_->setPivotX(pivot.x);
    target_->setPivotY(pivot.y);
    target_->setX(place.x);
    target_->setY(place.y);
  }
  const double before = distance(first.getPreviousLocation(part), second.getPreviousLocation(part));
  if (before <= 0) return;
  const double ratio = distance(first.getLocation(part), second.getLocation(part)) / before;
  const double width = size().width - left_ - right_, height = size().height - top_ - bottom_;
  target_->setScaleX(pinched(target_->scaleX(), ratio));
  if (ratio < 1 && target_->width() <= width) target_->setWidth(width);
  target_->setScaleY(pinched(target_->scaleY(), ratio));
  if (ratio < 1 && target_->height() <= height) target_->setHeight(height);
  readTargetBounds();
  reviseInTarget();
}

}  // namespace vorel
