#include "vorel/display/PagedScrollContainer.h"

namespace vorel {

const runtime::ClassInfo& PagedScrollContainer::classInfo() {
  static const runtime::ClassInfo info = runtime::Describe<PagedScrollContainer>(
      "vorel.display.PagedScrollContainer", tolvane::ScrollContainer::classInfo());
  return info;
}

void PagedScrollContainer::dispose() {
  horizontalThrowToPageCallback_ = verticalThrowToPageCallback_ = nullptr;
  ScrollContainer::dispose();
}

void PagedScrollContainer::setHorizontalThrowToPageCallback(PageCallback callback) {
  horizontalThrowToPageCallback_ = std::move(callback);
}

void PagedScrollContainer::setVerticalThrowToPageCallback(PageCallback callback) {
  verticalThrowToPageCallback_ = std::move(callback);
}

void PagedScrollContainer::throwHorizontally() {
  Scroller::throwHorizontally(horizontal_.takeMeanVelocity());
}

void PagedScrollContainer::throwToPage(int32_t horizontal, int32_t vertical, double seconds) {
  // Copies, since a callback may replace itself.
  const auto report = [](int32_t& present, int32_t page, PageCallback callback) {
    if (std::exchange(present, page) != page && callback) callback(page);
  };
  report(horizontalPage_, horizontal, horizontalThrowToPageCallback_);
  report(verticalPage_, vertical, verticalThrowToPageCallback_);
  ScrollContainer::throwToPage(horizontal, vertical, seconds);
}

int32_t PagedScrollContainer::pageAt(const tolvane::ScrollAxis& axis) const {
  if (&axis != &vertical_ || axis.position >= axis.maximum || axis.page() <= 0)
    return ScrollContainer::pageAt(axis);
  // Downwards a page counts until the next one has fully come, apart from rounding.
  constexpr double ROUNDING = 0.01;
  const double pages = (axis.position - axis.minimum) / axis.page();
  return std::clamp(runtime::toInt(std::floor(pages + ROUNDING)), 0, axis.maximumPageIndex);
}

}  // namespace vorel
