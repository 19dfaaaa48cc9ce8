#include "platform/tolvane/controls/PanelScreen.h"

namespace tolvane {

const runtime::ClassInfo& PanelScreen::classInfo() {
  using C = PanelScreen;
  static const runtime::ClassInfo info =
      runtime::Describe<PanelScreen>("tolvane.controls.PanelScreen", Panel::classInfo())
          .property("screenID", &C::screenID);
  return info;
}

}  // namespace tolvane
