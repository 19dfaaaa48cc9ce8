#pragma once

#include "platform/tolvane/controls/ToggleButton.h"

namespace tolvane {

/// A box that is ticked or not.
class Check : public ToggleButton {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

 protected:
  const runtime::ClassInfo* styleKind() const override { return &Check::classInfo(); }
  void initialize() override;
};

}  // namespace tolvane
