#pragma once

#include "platform/tolvane/layout/Layout.h"

namespace tolvane {

/// What layouts with gaps both ways have in common.
class GridLayout : public Layout {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  double horizontalGap() const { return horizontalGap_; }
  void setHorizontalGap(double gap) { change(horizontalGap_, gap); }
  double verticalGap() const { return verticalGap_; }
  void setVerticalGap(double gap) { change(verticalGap_, gap); }
  double gap() const { return horizontalGap_; }
  void setGap(double gap);  ///< both ways

 protected:
  double horizontalGap_ = 0, verticalGap_ = 0;
};

}  // namespace tolvane
