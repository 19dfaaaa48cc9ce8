/*
 * Centres a label in a bar whose height follows from the label.
 */
#include "platform/tolvane/controls/Header.h"

namespace tolvane {

const runtime::ClassInfo& Header::classInfo() {
  using C = Header;
  static const runtime::ClassInfo info =
      runtime::Describe<Header>("tolvane.controls.Header", Control::classInfo())
          .property("title", &C::title, &C::setTitle);
  return info;
}

Header::Header() {
  addChild(title_);
}

void Header::refresh() {
  constexpr double MARGIN = 10, USUAL_WIDTH = 300;
  // The label's size must be settled first, as height and offsets are computed from it: 24 high
  // asks for 24 + 20 = 44.
  title_->validate();
  resize({USUAL_WIDTH, title_->size().height + 2 * MARGIN});
  title_->setX((size().width - title_->width()) / 2);
  title_->setY((size().height - title_->height()) / 2);
}

}  // namespace tolvane
