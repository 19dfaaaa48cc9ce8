#include "platform/tolvane/controls/SimpleScrollBar.h"

namespace tolvane {

const runtime::ClassInfo& SimpleScrollBar::classInfo() {
  static const runtime::ClassInfo info = runtime::Describe<SimpleScrollBar>(
      "tolvane.controls.SimpleScrollBar", ScrollBar::classInfo());
  return info;
}

void SimpleScrollBar::initialize() {
  ScrollBar::initialize();
  minimumTrack_->setDefaultSkin(nullptr);
}

}  // namespace tolvane
