#include "platform/tolvane/controls/Panel.h"

namespace tolvane {

const runtime::ClassInfo& Panel::classInfo() {
  using C = Panel;
  static const runtime::ClassInfo info =
      runtime::Describe<Panel>("tolvane.controls.Panel", ScrollContainer::classInfo())
          .property("title", &C::title, &C::setTitle);
  return info;
}

Panel::Panel() {
  addPart(header_, static_cast<int32_t>(children().size()));
}

void Panel::refresh() {
  header_->validate();
  setPaddingTop(header_->size().height);
  ScrollContainer::refresh();
  header_->setWidth(size().width);
  header_->validate();
}

}  // namespace tolvane
