/*
 * Arranges a plain column and then adds room above and below it, so that its ends can reach the
 * middle of the box.
 */
#include "platform/tolvane/layout/VerticalSpinnerLayout.h"

namespace tolvane {

const runtime::ClassInfo& VerticalSpinnerLayout::classInfo() {
  static const runtime::ClassInfo info = runtime::Describe<VerticalSpinnerLayout>(
      "tolvane.layout.VerticalSpinnerLayout", VerticalLayout::classInfo());
  return info;
}

Layout::Arrangement VerticalSpinnerLayout::arrange(const std::vector<Size>& items,
                                                   const Box& box) const {
  // The height is held back, or the column would also be aligned within the box.
  Arrangement result = VerticalLayout::arrange(items, {box.width, std::nullopt});
  if (items.empty() || !box.height) return result;
  // In a box 200 high, a first item of 40 gets 80 above it, which centers it before any scrolling
  // if there is no padding.
  const double above = std::max((*box.height - items.front().height) / 2, 0.0),
               below = std::max((*box.height - items.back().height) / 2, 0.0);
  for (Rectangle& place : result.places) place.y += above;
  result.size.height += above + below;
  return result;
}

}  // namespace tolvane
