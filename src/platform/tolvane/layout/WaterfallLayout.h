#pragma once

#include "platform/tolvane/layout/GridLayout.h"

namespace tolvane {

/// Columns of equal width; each item goes to the shortest.
class WaterfallLayout : public GridLayout {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  /// 0 takes as many columns as there is room for.
  int32_t requestedColumnCount() const { return columns_; }
  void setRequestedColumnCount(int32_t columns) { change(columns_, columns); }

  Arrangement arrange(const std::vector<Size>& items, const Box& box) const override;

 private:
  int32_t columns_ = 0;
};

}  // namespace tolvane
