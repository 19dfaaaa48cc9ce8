/*
 * Lines items up along one axis and aligns them on the other, with the same code for rows and
 * columns. The direction only decides which paddings, alignments and sides of the box count as
 * along or across. One pass measures the line, a second places the items, and both take their gaps
 * from gapAfter(), so the measured length matches the places.
 */
#include "platform/tolvane/layout/LinearLayout.h"

namespace tolvane {

const runtime::ClassInfo& LinearLayout::classInfo() {
  using L = LinearLayout;
  static const runtime::ClassInfo info =
      runtime::Describe<L>("tolvane.layout.LinearLayout", Layout::classInfo())
          .property("gap", &L::gap, &L::setGap)
          .property("firstGap", &L::firstGap, &L::setFirstGap)
          .property("lastGap", &L::lastGap, &L::setLastGap);
  return info;
}

// With four items, a first gap of 5, a gap of 10 and a last gap of 20, the results are 5, 10, 20
// and 0. Between only two items the first gap wins over the last. The last item has none after it,
// so the line ends with the item.
double LinearLayout::gapAfter(size_t index, size_t count) const {
  if (index + 1 >= count) return 0;
  if (index == 0 && firstGap_) return *firstGap_;
  if (index + 2 == count && lastGap_) return *lastGap_;
  return gap_;
}

Layout::Arrangement LinearLayout::arrange(const std::vector<Size>& items, const Box& box) const {
  // Along the line and across it, whichever way it runs.
  const double before = vertical_ ? paddingTop_ : paddingLeft_,
               after = vertical_ ? paddingBottom_ : paddingRight_,
               near = vertical_ ? paddingLeft_ : paddingTop_,
               far = vertical_ ? paddingRight_ : paddingBottom_;
  const std::string& alignAlong = vertical_ ? verticalAlign_ : horizontalAlign_;
  const std::string& alignAcross = vertical_ ? horizontalAlign_ : verticalAlign_;
  const auto along = [&](const Size& size) { return vertical_ ? size.height : size.width; };
  const auto across = [&](const Size& size) { return vertical_ ? size.width : size.height; };

  double length = before + after, breadth = 0;
  for (size_t i = 0; i < items.size(); ++i) {
    length += along(items[i]) + gapAfter(i, items.size());
    breadth = std::max(breadth, across(items[i]));
  }
  const std::optional<double> roomAlong = vertical_ ? box.height : box.width,
                              roomAcross = vertical_ ? box.width : box.height;
  // A given size across replaces the largest item as the breadth, so a larger item gets a negative
  // offset below when it is centered and sticks out on both sides.
  if (roomAcross) breadth = std::max(*roomAcross - near - far, 0.0);
  // Three items of 20 with gaps of 10 take 80; in a box of 100 without padding, "middle" starts
  // them at 10. Items longer than the box start at the padding.
  const double spare = std::max(roomAlong.value_or(length) - length, 0.0);

  Arrangement result;
  double place = before + spare * share(alignAlong);
  for (size_t i = 0; i < items.size(); ++i) {
    const bool stretched = alignAcross == "justify";
    const double width = stretched ? breadth : across(items[i]);
    const double side = near + (breadth - width) * share(alignAcross);
    result.places.push_back(vertical_ ? Rectangle{side, place, width, along(items[i])}
                                      : Rectangle{place, side, along(items[i]), width});
    place += along(items[i]) + gapAfter(i, items.size());
  }
  // From here on the breadth includes the padding, which the offsets above must not count twice.
  breadth += near + far;
  // Grows past the box when the items need more, so the size covers all of them.
  length = std::max(length, roomAlong.value_or(0));
  result.size = vertical_ ? Size{breadth, length} : Size{length, breadth};
  return result;
}

}  // namespace tolvane
