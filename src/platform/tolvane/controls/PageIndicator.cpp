/*
 * Draws a dot per page and lets a tap step to a neighbour. Taps go through setSelectedIndex like
 * calls from outside, so both are clamped and send CHANGE alike.
 */
#include "platform/tolvane/controls/PageIndicator.h"

#include "platform/quorral/events/Touch.h"

namespace tolvane {

const runtime::ClassInfo& PageIndicator::classInfo() {
  using C = PageIndicator;
  static const runtime::ClassInfo info =
      runtime::Describe<PageIndicator>("tolvane.controls.PageIndicator", Control::classInfo())
          .property("pageCount", &C::pageCount, &C::setPageCount)
          .property("selectedIndex", &C::selectedIndex, &C::setSelectedIndex);
  return info;
}

PageIndicator::PageIndicator() {
  addChild(dots_);
  addEventListener(quorral::TouchEvent::TOUCH, [this](Event& event) {
    const auto* touch =
        dynamic_cast<quorral::TouchEvent&>(event).getTouch(*this, quorral::TouchPhase::ENDED);
    // The tapped half decides, not the dot: in a width of 90, x 30 goes back and x 60 goes on.
    if (touch && !touch->isTaken() && enabled())
      setSelectedIndex(selectedIndex_ + (touch->getLocation(this).x < size().width / 2 ? -1 : 1));
  });
}

void PageIndicator::setSelectedIndex(int32_t index) {
  // With 5 pages, 7 becomes 4 and -1 becomes 0, so a tap beyond the end changes nothing. Without
  // pages the inner max keeps the upper bound at 0, as clamp needs one not below the lower.
  index = std::clamp(index, 0, std::max(pageCount_ - 1, 0));
  if (index == selectedIndex_) return;
  change(selectedIndex_, index);
  dispatchEventWith(Event::CHANGE);
}

void PageIndicator::refresh() {
  constexpr double RADIUS = 5, STEP = 18;
  resize({STEP * pageCount_, STEP});
  dots_->clear();
  for (int32_t i = 0; i < pageCount_; ++i) {
    dots_->beginFill(i == selectedIndex_ ? 0x444444 : 0xBBBBBB);
    // Three pages put the centres at 9, 27 and 45.
    dots_->drawCircle(STEP * (i + 0.5), STEP / 2, RADIUS);
  }
  dots_->setX((size().width - STEP * pageCount_) / 2);
}

}  // namespace tolvane
