#include "platform/tolvane/controls/ScrollText.h"

namespace tolvane {

const runtime::ClassInfo& ScrollText::classInfo() {
  using C = ScrollText;
  static const runtime::ClassInfo info =
      runtime::Describe<ScrollText>("tolvane.controls.ScrollText", ScrollContainer::classInfo())
          .property("text", &C::text, &C::setText);
  return info;
}

ScrollText::ScrollText() {
  addChild(label_);
  format()->setHorizontalAlign("left");
}

void ScrollText::refresh() {
  if (hasOwnWidth()) label_->setWidth(size().width - paddingLeft() - paddingRight());
  ScrollContainer::refresh();
}

}  // namespace tolvane
