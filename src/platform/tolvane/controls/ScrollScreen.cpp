#include "platform/tolvane/controls/ScrollScreen.h"

namespace tolvane {

const runtime::ClassInfo& ScrollScreen::classInfo() {
  using C = ScrollScreen;
  static const runtime::ClassInfo info =
      runtime::Describe<ScrollScreen>("tolvane.controls.ScrollScreen", ScrollContainer::classInfo())
          .property("screenID", &C::screenID);
  return info;
}

}  // namespace tolvane
