/*
 * Makes the gaps known to the runtime by name and sets both at once.
 */
#include "platform/tolvane/layout/GridLayout.h"

namespace tolvane {

const runtime::ClassInfo& GridLayout::classInfo() {
  using L = GridLayout;
  static const runtime::ClassInfo info =
      runtime::Describe<L>("tolvane.layout.GridLayout", Layout::classInfo())
          .property("gap", &L::gap, &L::setGap)
          .property("horizontalGap", &L::horizontalGap, &L::setHorizontalGap)
          .property("verticalGap", &L::verticalGap, &L::setVerticalGap);
  return info;
}

// Writes the fields directly so that both gaps go out with a single CHANGE, which is sent even
// when the value stays the same.
void GridLayout::setGap(double gap) {
  horizontalGap_ = verticalGap_ = gap;
  dispatchEventWith(Event::CHANGE);
}

}  // namespace tolvane
