#include "platform/tolvane/controls/StackScreenNavigatorItem.h"

namespace tolvane {

const runtime::ClassInfo& StackScreenNavigatorItem::classInfo() {
  static const runtime::ClassInfo info = runtime::Describe<StackScreenNavigatorItem>(
      "tolvane.controls.StackScreenNavigatorItem", ScreenNavigatorItem::classInfo());
  return info;
}

}  // namespace tolvane
