#include "platform/tolvane/controls/Screen.h"

namespace tolvane {

const runtime::ClassInfo& Screen::classInfo() {
  using C = Screen;
  static const runtime::ClassInfo info =
      runtime::Describe<Screen>("tolvane.controls.Screen", LayoutGroup::classInfo())
          .property("screenID", &C::screenID);
  return info;
}

}  // namespace tolvane
