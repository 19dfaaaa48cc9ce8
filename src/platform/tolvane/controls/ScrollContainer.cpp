#include "platform/tolvane/controls/ScrollContainer.h"

namespace tolvane {

const runtime::ClassInfo& ScrollContainer::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<ScrollContainer>("tolvane.controls.ScrollContainer", Scroller::classInfo())
          .property("layout", &ScrollContainer::layout, &ScrollContainer::setLayout);
  return info;
}

void ScrollContainer::setLayout(Ptr<Layout> layout) {
  viewPort()->setLayout(std::move(layout));
  invalidate();
}

}  // namespace tolvane
