#pragma once

#include "platform/tolvane/layout/GridLayout.h"

namespace tolvane {

/// Left to right, on the next line when the box is full.
class FlowLayout : public GridLayout {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  /// Where items lie in a line with a higher one.
  const std::string& rowVerticalAlign() const { return rowVerticalAlign_; }
  void setRowVerticalAlign(const std::string& align) { change(rowVerticalAlign_, align); }

  Arrangement arrange(const std::vector<Size>& items, const Box& box) const override;

 private:
  std::string rowVerticalAlign_ = "top";
};

}  // namespace tolvane
