/*
 * Describes the layout to the runtime and adds requestedRowCount, which reads and writes the line
 * length kept in TiledLayout.
 */
#include "platform/tolvane/layout/TiledColumnsLayout.h"

namespace tolvane {

const runtime::ClassInfo& TiledColumnsLayout::classInfo() {
  using L = TiledColumnsLayout;
  static const runtime::ClassInfo info =
      runtime::Describe<L>("tolvane.layout.TiledColumnsLayout", TiledLayout::classInfo())
          .property("requestedRowCount", &L::requestedRowCount, &L::setRequestedRowCount);
  return info;
}

}  // namespace tolvane
