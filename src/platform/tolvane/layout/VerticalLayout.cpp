/*
 * Describes the column layout to the runtime, with the class info of LinearLayout as its base.
 */
#include "platform/tolvane/layout/VerticalLayout.h"

namespace tolvane {

const runtime::ClassInfo& VerticalLayout::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<VerticalLayout>("tolvane.layout.VerticalLayout", LinearLayout::classInfo());
  return info;
}

}  // namespace tolvane
