/*
 * Runs LinearLayout as a row: the false passed to it fixes the direction for good.
 */
#pragma once

#include "platform/tolvane/layout/LinearLayout.h"

namespace tolvane {

class HorizontalLayout : public LinearLayout {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }
  HorizontalLayout() : LinearLayout(false) {}
};

}  // namespace tolvane
