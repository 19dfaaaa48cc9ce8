#include "platform/tolvane/controls/ScreenNavigatorItem.h"

namespace tolvane {

const runtime::ClassInfo& ScreenNavigatorItem::classInfo() {
  using C = ScreenNavigatorItem;
  static const runtime::ClassInfo info =
      runtime::Describe<ScreenNavigatorItem>("tolvane.controls.ScreenNavigatorItem",
                                             runtime::Object().classOf())
          .property("screen", &C::screen);
  return info;
}

}  // namespace tolvane
