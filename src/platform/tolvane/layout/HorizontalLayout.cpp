/*
 * Describes the row layout to the runtime, with the class info of LinearLayout as its base.
 */
#include "platform/tolvane/layout/HorizontalLayout.h"

namespace tolvane {

const runtime::ClassInfo& HorizontalLayout::classInfo() {
  static const runtime::ClassInfo info = runtime::Describe<HorizontalLayout>(
      "tolvane.layout.HorizontalLayout", LinearLayout::classInfo());
  return info;
}

}  // namespace tolvane
