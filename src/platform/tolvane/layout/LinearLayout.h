#pragma once

#include "platform/tolvane/layout/Layout.h"

namespace tolvane {

/// One item after the other, in a column or in a row.
class LinearLayout : public Layout {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  /// Between two items; a negative gap lets them overlap.
  double gap() const { return gap_; }
  void setGap(double gap) { change(gap_, gap); }
  /// After the first item and before the last one, where those differ.
  std::optional<double> firstGap() const { return firstGap_; }
  void setFirstGap(std::optional<double> gap) { change(firstGap_, gap); }
  std::optional<double> lastGap() const { return lastGap_; }
  void setLastGap(std::optional<double> gap) { change(lastGap_, gap); }

  Arrangement arrange(const std::vector<Size>& items, const Box& box) const override;

 protected:
  explicit LinearLayout(bool vertical) : vertical_(vertical) {}

 private:
  double gapAfter(size_t index, size_t count) const;

  const bool vertical_;
  double gap_ = 0;
  std::optional<double> firstGap_, lastGap_;
};

}  // namespace tolvane
