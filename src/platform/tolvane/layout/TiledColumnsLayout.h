/*
 * Fills one column from top to bottom before the next, by passing false for rows to TiledLayout.
 */
#pragma once

#include "platform/tolvane/layout/TiledLayout.h"

namespace tolvane {

class TiledColumnsLayout : public TiledLayout {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }
  TiledColumnsLayout() : TiledLayout(false) {}

  // A line is a column here, so the count per line is the number of rows.
  int32_t requestedRowCount() const { return perLine_; }
  void setRequestedRowCount(int32_t rows) { change(perLine_, rows); }
};

}  // namespace tolvane
