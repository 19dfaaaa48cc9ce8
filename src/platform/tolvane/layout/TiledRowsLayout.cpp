/*
 * Describes the layout to the runtime and adds requestedColumnCount, which reads and writes the
 * line length kept in TiledLayout.
 */
#include "platform/tolvane/layout/TiledRowsLayout.h"

namespace tolvane {

const runtime::ClassInfo& TiledRowsLayout::classInfo() {
  using L = TiledRowsLayout;
  static const runtime::ClassInfo info =
      runtime::Describe<L>("tolvane.layout.TiledRowsLayout", TiledLayout::classInfo())
          .property("requestedColumnCount", &L::requestedColumnCount, &L::setRequestedColumnCount);
  return info;
}

}  // namespace tolvane
