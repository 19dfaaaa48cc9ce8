#include "platform/tolvane/controls/SpinnerList.h"

#include "platform/tolvane/layout/VerticalSpinnerLayout.h"

namespace tolvane {

const runtime::ClassInfo& SpinnerList::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<SpinnerList>("tolvane.controls.SpinnerList", List::classInfo());
  return info;
}

SpinnerList::SpinnerList() {
  setLayout(std::make_shared<VerticalSpinnerLayout>());
  setIsSelectable(false);
  setSnapToPages(true);
  setDataProvider(std::make_shared<ListCollection>());
  addEventListener(SCROLL_COMPLETE, [this] { setSelectedIndex(verticalPageIndex()); });
}

void SpinnerList::refresh() {
  List::refresh();
  if (rows().empty()) return;
  setPageHeight(rows().front()->height());
  if (selectedIndex() < 0) setSelectedIndex(0);
  // A selection that was made from outside turns the wheel.
  if (!isScrolling() && selectedIndex() != verticalPageIndex())
    scrollToPageIndex(0, selectedIndex(), 0);
}

}  // namespace tolvane
