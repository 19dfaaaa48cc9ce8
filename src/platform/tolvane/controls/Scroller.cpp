#include "platform/tolvane/controls/Scroller.h"

#include "platform/quorral/core/Display.h"
#include "platform/quorral/events/WindowEvent.h"
#include "platform/runtime/Device.h"
#include "platform/runtime/Window.h"
#include "platform/tolvane/core/DragClaim.h"

namespace tolvane {

using quorral::Touch;
using quorral::TouchEvent;
using quorral::TouchPhase;

namespace {

constexpr int32_t MOST_ARRANGEMENTS = 8;
constexpr double PAGE_FLICK_SPEED = 300;  ///< points per second that turn a page
constexpr double WHEEL_STEP = 80, WHEEL_SECONDS = 0.2;

/// Where a page that is thrown at that speed comes to rest.
int32_t pageAfterThrow(const ScrollAxis& axis, double speed, double turningDistance) {
  const double dragged = axis.isHeld() ? -axis.dragged() : 0;
  if (turningDistance > 0 && std::abs(dragged) > turningDistance)
    return axis.pageIndex + (dragged > 0 ? 1 : -1);
  if (std::abs(speed) < PAGE_FLICK_SPEED || axis.page() <= 0) return axis.nearestPage();
  // Over small pages, such as those of a wheel, it runs as far as it would without them.
  if (axis.page() < axis.room / 2) {
    const double landing = axis.position + ScrollAxis::distanceAt(speed);
    return runtime::toInt(std::round((landing - axis.minimum) / axis.page()));
  }
  const double pages = (axis.position - axis.minimum) / axis.page();
  return runtime::toInt(speed > 0 ? std::ceil(pages) : std::floor(pages));
}

}  // namespace

const runtime::ClassInfo& Scroller::classInfo() {
  using S = Scroller;
  static const runtime::ClassInfo info =
      runtime::Describe<S>("tolvane.controls.Scroller", Control::classInfo())
          .property("horizontalScrollPolicy", &S::horizontalScrollPolicy,
                    &S::setHorizontalScrollPolicy)
          .property("verticalScrollPolicy", &S::verticalScrollPolicy, &S::setVerticalScrollPolicy)
          .property("interactionMode", &S::interactionMode, &S::setInteractionMode)
          .property("scrollBarDisplayMode", &S::scrollBarDisplayMode, &S::setScrollBarDisplayMode)
          .property("hasElasticEdges", &S::hasElasticEdges, &S::setHasElasticEdges)
          .property("clipContent", &S::clipContent, &S::setClipContent)
          .property("minimumDragDistance", &S::minimumDragDistance, &S::setMinimumDragDistance)
          .property("paddingTop", &S::paddingTop, &S::setPaddingTop)
          .property("paddingRight", &S::paddingRight, &S::setPaddingRight)
          .property("paddingBottom", &S::paddingBottom, &S::setPaddingBottom)
          .property("paddingLeft", &S::paddingLeft, &S::setPaddingLeft)
          .property("horizontalScrollPosition", &S::horizontalScrollPosition,
                    &S::setHorizontalScrollPosition)
          .property("verticalScrollPosition", &S::verticalScrollPosition,
                    &S::setVerticalScrollPosition)
          .property("snapToPages", &S::snapToPages, &S::setSnapToPages)
          .property("pageWidth", &S::pageWidth, &S::setPageWidth)
          .property("pageHeight", &S::pageHeight, &S::setPageHeight)
          .property("pageThrowDuration", &S::pageThrowDuration, &S::setPageThrowDuration);
  return info;
}

Scroller::Scroller(Ptr<LayoutGroup> viewPort)
    : window_(std::make_shared<quorral::Sprite>()), viewPort_(std::move(viewPort)) {
  addPart(window_, 0);
  window_->addChild(viewPort_);
  viewPort_->addEventListener(RESIZE, [this] {
    if (!isValidating()) invalidate();
  });
  addEventListener(TouchEvent::TOUCH,
                   [this](Event& event) { onTouch(dynamic_cast<TouchEvent&>(event)); });
  addEventListener(Event::ENTER_FRAME, [this](Event& event) { advance(event.data.asNumber()); });
  addEventListener(Event::REMOVED_FROM_STAGE, [this] {
    if (touchId_ >= 0) endTouch();
  });
  if (auto* display = quorral::Display::ifCurrent()) {
    display->windowEvents().addEventListener(
        quorral::WindowEvent::WHEEL,
        runtime::guard(this, [this](Event& event) { onWheel(event); }));
  }
}

// Settings

void Scroller::setPolicy(ScrollAxis& axis, const std::string& policy) {
  axis.policy = policy;
  if (axis.isHeld() && !axis.canScroll()) {
    axis.stop();
    settle();
  }
  invalidate();
}

int32_t Scroller::pageCount(ScrollAxis& axis) {
  validate();
  return axis.maximumPageIndex + 1;
}

// Arrangement

void Scroller::refresh() {
  // What comes into sight may turn out to be of another size than was thought, and a bar beside the
  // content takes room from it.
  for (int32_t i = 0; i < MOST_ARRANGEMENTS; ++i) {
    const Size bars = {barRoom(bars_[1]), barRoom(bars_[0])};
    const Size insets = {paddingLeft_ + paddingRight_ + bars.width,
                         paddingTop_ + paddingBottom_ + bars.height};
    Layout::Box room;
    if (ownWidth()) room.width = std::max(*ownWidth() - insets.width, 0.0);
    if (ownHeight()) room.height = std::max(*ownHeight() - insets.height, 0.0);
    const Rectangle content = arrangeContent(room);
    resize({content.right() + insets.width, content.bottom() + insets.height});
    setReach(horizontal_, content.x, content.width, size().width - insets.width);
    setReach(vertical_, content.y, content.height, size().height - insets.height);
    const bool again =
        showPart({horizontal_.position, vertical_.position, horizontal_.room, vertical_.room});
    refreshBar(bars_[0], horizontal_);
    refreshBar(bars_[1], vertical_);
    if (!again && bars == Size{barRoom(bars_[1]), barRoom(bars_[0])}) break;
  }
  refreshPageIndices();
  place();
}

Rectangle Scroller::arrangeContent(const Layout::Box& room) {
  viewPort_->setRoom(room);
  viewPort_->validate();
  const Rectangle content = viewPort_->DisplayObjectContainer::getBounds(viewPort_.get());
  // Content that begins before the origin can be reached too, unless the view port states its size.
  const double left = viewPort_->hasOwnWidth() ? 0 : std::min(content.x, 0.0);
  const double top = viewPort_->hasOwnHeight() ? 0 : std::min(content.y, 0.0);
  return {left, top, viewPort_->size().width - left, viewPort_->size().height - top};
}

void Scroller::setReach(ScrollAxis& axis, double from, double size, double room) {
  axis.room = std::max(room, 0.0);
  axis.minimum = from;
  axis.maximum = std::max(from + size - axis.room, from);
  axis.refreshPageCount();
  if (!axis.isHeld() && !axis.isMoving()) axis.position = axis.inside(axis.position);
}

void Scroller::place() {
  const auto* display = quorral::Display::ifCurrent();
  // On whole pixels, so that texts stay sharp while they move.
  const double density = display ? display->pixelsPerPoint() : 1;
  const auto sharp = [&](double place) { return std::round(place * density) / density; };
  window_->setX(paddingLeft_);
  window_->setY(paddingTop_);
  viewPort_->setX(sharp(-horizontal_.position));
  viewPort_->setY(sharp(-vertical_.position));

  const bool overflows =
      horizontal_.maximum > horizontal_.minimum || vertical_.maximum > vertical_.minimum ||
      horizontal_.position != horizontal_.minimum || vertical_.position != vertical_.minimum;
  if (!clipContent_ || !overflows) return window_->setMask(nullptr);
  if (!window_->mask()) window_->setMask(std::make_shared<quorral::Quad>());
  static_cast<quorral::Quad&>(*window_->mask()).readjustSize(horizontal_.room, vertical_.room);
}

// Scroll bars

void Scroller::setFactory(Bar& bar, BarFactory factory) {
  bar.factory = std::move(factory);
  if (const auto old = std::exchange(bar.bar, nullptr)) old->removeFromParent(true);
  invalidate();
}

double Scroller::barRoom(const Bar& bar) const {
  if (scrollBarDisplayMode_ != "fixed" || !bar.bar || !bar.bar->visible()) return 0;
  return &bar == &bars_[1] ? bar.bar->size().width : bar.bar->size().height;
}

void Scroller::refreshBar(Bar& entry, const ScrollAxis& axis) {
  const bool isNeeded = entry.factory && scrollBarDisplayMode_ != "none" && axis.policy != "off" &&
                        axis.maximum > axis.minimum;
  const bool isVertical = &entry == &bars_[1];
  Ptr<ScrollBar>& bar = entry.bar;
  if (isNeeded && !bar) {
    bar = entry.factory();
    bar->setDirection(isVertical ? ScrollBar::VERTICAL : ScrollBar::HORIZONTAL);
    addPart(bar, static_cast<int32_t>(children().size()));
    bar->addEventListener(Event::CHANGE, [this, on = bar.get(), isVertical] {
      if (!on->isDragging()) return;
      isVertical ? setVerticalScrollPosition(on->value())
                 : setHorizontalScrollPosition(on->value());
    });
  }
  if (bar) bar->setVisible(isNeeded);
  if (!isNeeded) return;
  bar->setTouchable(interactionMode_ != "touch");
  bar->setMinimum(axis.minimum);
  bar->setMaximum(axis.maximum);
  bar->setPage(axis.room);
  bar->setValue(axis.position);
  bar->setAlpha(scrollBarDisplayMode_ == "float" ? barAlpha_ : 1);
  isVertical ? bar->setHeight(axis.room) : bar->setWidth(axis.room);
  bar->validate();
  bar->setX(isVertical ? size().width - bar->size().width : paddingLeft_);
  bar->setY(isVertical ? paddingTop_ : size().height - bar->size().height);
}

void Scroller::fadeBars(double seconds) {
  constexpr double FADE_SECONDS = 0.3;
  const double alpha = isScrolling() ? 1 : std::max(barAlpha_ - seconds / FADE_SECONDS, 0.0);
  if (std::exchange(barAlpha_, alpha) == alpha || scrollBarDisplayMode_ != "float") return;
  for (const Bar& bar : bars_) {
    if (bar.bar) bar.bar->setAlpha(alpha);
  }
}

// Requests

void Scroller::scrollToPosition(std::optional<double> horizontal, std::optional<double> vertical,
                                double seconds) {
  validate();
  if (horizontal) horizontal_.glide(horizontal_.inside(*horizontal), seconds);
  if (vertical) vertical_.glide(vertical_.inside(*vertical), seconds);
  completes_ = true;
  invalidate();
}

void Scroller::scrollToPageIndex(int32_t horizontal, int32_t vertical, double seconds) {
  validate();
  throwToPage(std::clamp(horizontal, 0, horizontal_.maximumPageIndex),
              std::clamp(vertical, 0, vertical_.maximumPageIndex), seconds);
}

void Scroller::throwToPage(int32_t horizontal, int32_t vertical, double seconds) {
  horizontal_.pageIndex = horizontal;
  vertical_.pageIndex = vertical;
  horizontal_.glide(horizontal_.positionOfPage(horizontal), seconds);
  vertical_.glide(vertical_.positionOfPage(vertical), seconds);
  completes_ = true;
  invalidate();
}

void Scroller::refreshPageIndices() {
  for (ScrollAxis* axis : {&horizontal_, &vertical_}) {
    if (axis->isGliding() || (axis == &horizontal_ && isPageMoveByDragDir())) continue;
    axis->pageIndex = snapToPages_ ? pageAt(*axis) : 0;
  }
}

void Scroller::stopScrolling() {
  forgetTouch();
  horizontal_.stop();
  vertical_.stop();
  for (ScrollAxis* axis : {&horizontal_, &vertical_}) axis->position = axis->inside(axis->position);
  invalidate();
}

bool Scroller::isScrolling() const {
  return horizontal_.isHeld() || vertical_.isHeld() || horizontal_.isMoving() ||
         vertical_.isMoving();
}

void Scroller::throwHorizontally(double pointsPerSecond) {
  if (!snapToPages_) return horizontal_.coast(pointsPerSecond);
  const int32_t page = pageAfterThrow(horizontal_, pointsPerSecond, pageMoveHorizonValue_);
  throwToPage(std::clamp(page, 0, horizontal_.maximumPageIndex), vertical_.pageIndex,
              pageThrowDuration_);
}

// Touches

void Scroller::onTouch(TouchEvent& event) {
  if (!enabled() || interactionMode_ == "mouse") return;
  if (const Touch* touch = event.getTouch(*this, TouchPhase::BEGAN);
      touch && (touchId_ < 0 || touch->id == touchId_)) {
    return beginTouch(*touch);
  }
  const Touch* touch = touchId_ >= 0 ? event.getTouch(*this, {}, touchId_) : nullptr;
  if (!touch) return;
  if (touch->phase == TouchPhase::MOVED) followTouch(*touch);
  if (touch->phase == TouchPhase::ENDED) endTouch();
}

void Scroller::beginTouch(const Touch& touch) {
  touchId_ = touch.id;
  touchStart_ = touch.getLocation(this);
  touched_ = touch.target;
  // Plain objects don't tell when they grow, such as a text.
  viewPort_->invalidate();
  horizontal_.stop();
  vertical_.stop();
}

void Scroller::followTouch(const Touch& touch) {
  const Point at = touch.getLocation(this);
  const double threshold = minimumDragDistance_ * runtime::device::screenDensity() /
                           quorral::Display::current().pixelsPerPoint();
  const auto begins = [&](const ScrollAxis& axis, double distance) {
    return !axis.isHeld() && axis.canScroll() && std::abs(distance) >= threshold;
  };
  // Where scrolling is switched off, the way so far doesn't count when it is switched on again.
  if (!horizontal_.canScroll()) touchStart_.x = at.x;
  if (!vertical_.canScroll()) touchStart_.y = at.y;
  const bool beginsHorizontally = begins(horizontal_, at.x - touchStart_.x),
             beginsVertically = begins(vertical_, at.y - touchStart_.y);
  if (beginsHorizontally || beginsVertically) {
    if (!dragClaim::take(touch.id, *this)) return endTouch();
    touch.scrolls = true;
    const bool first = !isScrolling();
    // From where the way became long enough, so that the content neither jumps nor lags behind.
    if (beginsHorizontally)
      horizontal_.grab(touchStart_.x + std::copysign(threshold, at.x - touchStart_.x));
    if (beginsVertically)
      vertical_.grab(touchStart_.y + std::copysign(threshold, at.y - touchStart_.y));
    completes_ = true;
    if (first) dispatchEventWith(SCROLL_START);
  }
  if (horizontal_.isHeld()) horizontal_.drag(at.x, hasElasticEdges_);
  if (vertical_.isHeld()) vertical_.drag(at.y, hasElasticEdges_);
  reportMove();
}

void Scroller::forgetTouch() {
  if (touchId_ >= 0) dragClaim::release(touchId_, *this);
  touchId_ = -1;
  touched_.reset();
}

void Scroller::endTouch() {
  forgetTouch();
  // A touch that moved nothing leaves the content at rest, or on the way that its tap asked for.
  const bool dragged = horizontal_.isHeld() || vertical_.isHeld();
  if (dragged || (completes_ && !horizontal_.isGliding() && !vertical_.isGliding())) settle();
}

void Scroller::settle() {
  const double speedX = horizontal_.isHeld() ? horizontal_.takeMeanVelocity() : 0,
               speedY = vertical_.isHeld() ? vertical_.takeMeanVelocity() : 0;
  if (!snapToPages_) {
    horizontal_.coast(speedX);
    vertical_.coast(speedY);
    return;
  }
  const int32_t pageX = pageAfterThrow(horizontal_, speedX, pageMoveHorizonValue_),
                pageY = pageAfterThrow(vertical_, speedY, 0);
  throwToPage(std::clamp(pageX, 0, horizontal_.maximumPageIndex),
              std::clamp(pageY, 0, vertical_.maximumPageIndex), pageThrowDuration_);
}

bool Scroller::isHeld(const DisplayObject& object) const {
  for (const DisplayObject* on = touched_.lock().get(); on; on = on->parent()) {
    if (on == &object) return true;
  }
  return false;
}

Ptr<DisplayObject> Scroller::hitTest(const Point& local) {
  const bool runs = horizontal_.isMoving() || vertical_.isMoving();
  return runs && touchBlocker_ && interactionMode_ != "mouse" ? DisplayObject::hitTest(local)
                                                              : Control::hitTest(local);
}

void Scroller::onWheel(const Event& event) {
  const runtime::InputEvent& input = dynamic_cast<const quorral::WindowEvent&>(event).input;
  if (!stage() || !vertical_.canScroll()) return;
  if (quorral::Display::current().touchProcessor().isTouchInputLocked()) return;
  // Of several scrollers around the pointer, the innermost.
  const Ptr<DisplayObject> hit = stage()->hitTest({input.x, input.y});
  const DisplayObject* around = hit.get();
  while (around && !around->scrolls()) around = around->parent();
  if (around == this)
    scrollToPosition({}, vertical_.position - input.wheel * WHEEL_STEP, WHEEL_SECONDS);
}

// Frames

void Scroller::advance(double seconds) {
  if (touchId_ >= 0 && !quorral::Display::current().touchProcessor().isDown(touchId_)) endTouch();
  for (ScrollAxis* axis : {&horizontal_, &vertical_}) {
    if (axis->isHeld()) {
      axis->measure(seconds);
      continue;
    }
    axis->advance(seconds, hasElasticEdges_);
    // The content may have shrunk meanwhile.
    if (touchId_ < 0 && !axis->isMoving() && axis->position != axis->inside(axis->position))
      axis->coast(0);
  }
  reportMove();
  fadeBars(seconds);
  if (completes_ && touchId_ < 0 && !isScrolling()) {
    completes_ = false;
    dispatchEventWith(SCROLL_COMPLETE);
  }
}

void Scroller::reportMove() {
  const Point now = {horizontal_.position, vertical_.position};
  if (now.x == shown_.x && now.y == shown_.y) return;
  shown_ = now;
  refreshPageIndices();
  invalidate();
  dispatchEventWith(SCROLL);
}

}  // namespace tolvane
