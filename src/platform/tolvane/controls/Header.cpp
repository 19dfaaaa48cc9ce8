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

void Header::exchange(Ptr<DisplayObject>& present, Ptr<DisplayObject> item) {
  if (present) present->removeFromParent();
  present = std::move(item);
  if (present) addChild(present);
  invalidate();
}

void Header::refresh() {
  constexpr double MARGIN = 10, USUAL_WIDTH = 300;
  title_->validate();
  double highest = title_->size().height;
  for (const auto& item : {leftItem_, rightItem_}) {
    if (item) highest = std::max(highest, item->height());
  }
  resize({USUAL_WIDTH, highest + 2 * MARGIN});
  const auto place = [this](DisplayObject& part, double x) {
    part.setX(x);
    part.setY((size().height - part.height()) / 2);
  };
  place(*title_, (size().width - title_->width()) / 2);
  if (leftItem_) place(*leftItem_, MARGIN);
  if (rightItem_) place(*rightItem_, size().width - rightItem_->width() - MARGIN);
}

}  // namespace tolvane
