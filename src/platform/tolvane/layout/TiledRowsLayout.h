/*
 * Fills one row from left to right before the next, by passing true for rows to TiledLayout.
 */
#pragma once

#include "platform/tolvane/layout/TiledLayout.h"

namespace tolvane {

class TiledRowsLayout : public TiledLayout {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }
  TiledRowsLayout() : TiledLayout(true) {}

  // A line is a row here, so the count per line is the number of columns.
  int32_t requestedColumnCount() const { return perLine_; }
  void setRequestedColumnCount(int32_t columns) { change(perLine_, columns); }
};

}  // namespace tolvane
