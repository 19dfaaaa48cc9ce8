#include "platform/tolvane/controls/ProgressBar.h"

#include "platform/quorral/display/Quad.h"
#include "platform/tolvane/controls/LayoutGroup.h"

namespace tolvane {

const runtime::ClassInfo& ProgressBar::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<ProgressBar>("tolvane.controls.ProgressBar", RangeControl::classInfo());
  return info;
}

void ProgressBar::initialize() {
  if (!background_) setBackgroundSkin(std::make_shared<quorral::Quad>(200, 16, 0xDDDDDD));
  if (!fill_) setFillSkin(std::make_shared<quorral::Quad>(200, 16, 0x4488CC));
}

void ProgressBar::exchange(Ptr<DisplayObject>& present, Ptr<DisplayObject> skin, int32_t index) {
  if (present) present->removeFromParent();
  present = std::move(skin);
  if (present) addChildAt(present, std::min(index, numChildren()));
  invalidate();
}

void ProgressBar::refresh() {
  constexpr Size USUAL = {200, 16};
  resize(isVertical() ? Size{USUAL.height, USUAL.width} : USUAL);
  if (background_) fit(*background_, size().width, size().height);
  if (!fill_) return;
  fill_->setVisible(ratio() > 0);
  if (ratio() <= 0) return;
  const double height = isVertical() ? size().height * ratio() : size().height;
  fit(*fill_, isVertical() ? size().width : size().width * ratio(), height);
  fill_->setY(size().height - height);
}

}  // namespace tolvane
