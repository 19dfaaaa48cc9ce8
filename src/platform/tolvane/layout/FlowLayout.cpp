/*
 * Places items from left to right and breaks the line when the next one would pass the right
 * padding. A first pass sets the items from the top left and notes where each line begins. A
 * second pass shifts them by the alignments, as the spare room is known only once the lines are
 * complete. Without a box width there is a single line.
 */
#include "platform/tolvane/layout/FlowLayout.h"

namespace tolvane {

const runtime::ClassInfo& FlowLayout::classInfo() {
  using L = FlowLayout;
  static const runtime::ClassInfo info =
      runtime::Describe<L>("tolvane.layout.FlowLayout", GridLayout::classInfo())
          .property("rowVerticalAlign", &L::rowVerticalAlign, &L::setRowVerticalAlign);
  return info;
}

Layout::Arrangement FlowLayout::arrange(const std::vector<Size>& items, const Box& box) const {
  // Keeps an item that fits exactly from wrapping because of floating-point error in the sum.
  constexpr double ROUNDING = 1e-6;
  const double right =
      box.width ? *box.width - paddingRight_ + ROUNDING : std::numeric_limits<double>::infinity();
  Arrangement result;
  std::vector<size_t> lineStarts;
  double x = paddingLeft_, y = paddingTop_, lineHeight = 0, widest = paddingLeft_;
  for (size_t i = 0; i < items.size(); ++i) {
    const bool isFirst = lineStarts.empty();
    // The first item stays on the first line even if it is wider than the box, so no empty line
    // comes before it.
    if (isFirst || x + items[i].width > right) {
      if (!isFirst) y += lineHeight + verticalGap_;
      lineStarts.push_back(i);
      x = paddingLeft_;
      lineHeight = 0;
    }
    result.places.push_back({x, y, items[i].width, items[i].height});
    widest = std::max(widest, x + items[i].width);
    x += items[i].width + horizontalGap_;
    lineHeight = std::max(lineHeight, items[i].height);
  }
  const double height = y + lineHeight + paddingBottom_;
  result.size = {box.width.value_or(widest + paddingRight_),
                 std::max(height, box.height.value_or(0))};

  const double down = (result.size.height - height) * share(verticalAlign_);
  for (size_t line = 0; line < lineStarts.size(); ++line) {
    const size_t end = line + 1 < lineStarts.size() ? lineStarts[line + 1] : items.size();
    // Read before this line is shifted below. Two items of 40 with a gap of 10 in a width of 100
    // leave 10, so "center" moves both by 5. It is negative when one item is wider than the box;
    // that item then stays at the left padding.
    const double spare = result.size.width - paddingRight_ - result.places[end - 1].right();
    double highest = 0;
    for (size_t i = lineStarts[line]; i < end; ++i) highest = std::max(highest, items[i].height);
    for (size_t i = lineStarts[line]; i < end; ++i) {
      result.places[i].x += std::max(spare, 0.0) * share(horizontalAlign_);
      result.places[i].y += down + (highest - items[i].height) * share(rowVerticalAlign_);
    }
  }
  return result;
}

}  // namespace tolvane
