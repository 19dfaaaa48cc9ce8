/*
 * Runs LinearLayout as a column: the true passed to it fixes the direction for good.
 */
#pragma once

#include "platform/tolvane/layout/LinearLayout.h"

namespace tolvane {

class VerticalLayout : public LinearLayout {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }
  VerticalLayout() : LinearLayout(true) {}
};

}  // namespace tolvane
