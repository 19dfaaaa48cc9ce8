#pragma once

#include "platform/tolvane/layout/VerticalLayout.h"

namespace tolvane {

/// The column of a spinner: its first and its last item can be scrolled into the middle.
class VerticalSpinnerLayout : public VerticalLayout {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }
  Arrangement arrange(const std::vector<Size>& items, const Box& box) const override;
};

}  // namespace tolvane
