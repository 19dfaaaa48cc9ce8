/*
 * Stacks items in columns as wide as the widest item, each item going to the column that ends
 * highest up. The running ends of the columns decide where the next item goes, so the order of the
 * items matters.
 */
#include "platform/tolvane/layout/WaterfallLayout.h"

namespace tolvane {

const runtime::ClassInfo& WaterfallLayout::classInfo() {
  using L = WaterfallLayout;
  static const runtime::ClassInfo info =
      runtime::Describe<L>("tolvane.layout.WaterfallLayout", GridLayout::classInfo())
          .property("requestedColumnCount", &L::requestedColumnCount, &L::setRequestedColumnCount);
  return info;
}

Layout::Arrangement WaterfallLayout::arrange(const std::vector<Size>& items, const Box& box) const {
  double width = 0;
  for (const Size& item : items) width = std::max(width, item.width);
  const double step = width + horizontalGap_;
  int32_t count = std::max(columns_, 1);
  if (columns_ <= 0 && box.width && step > 0) {
    // One gap is added as the last column has none after it: 320 wide with columns of 100 and gaps
    // of 10 gives 330 / 110 = 3.
    const double room = *box.width - paddingLeft_ - paddingRight_ + horizontalGap_;
    count = std::max(runtime::toInt(room / step), 1);
  }
  std::vector<double> ends(count, paddingTop_);
  const double taken = paddingLeft_ + paddingRight_ + step * count - horizontalGap_;
  // Columns wider than the box start at the left padding.
  const double left =
      paddingLeft_ + std::max(box.width.value_or(taken) - taken, 0.0) * share(horizontalAlign_);
  Arrangement result;
  double bottom = paddingTop_;
  for (const Size& item : items) {
    // Among equal ends the first is found, so ties go to the leftmost column.
    const auto shortest = std::min_element(ends.begin(), ends.end());
    const double x = left + step * static_cast<double>(shortest - ends.begin());
    result.places.push_back({x, *shortest, width, item.height});
    // Taken before the gap is added, so no gap is left below the lowest item.
    bottom = std::max(bottom, *shortest + item.height);
    *shortest += item.height + verticalGap_;
  }
  result.size = {box.width.value_or(taken), bottom + paddingBottom_};
  return result;
}

}  // namespace tolvane
