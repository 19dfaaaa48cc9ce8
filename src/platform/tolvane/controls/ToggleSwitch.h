#pragma once

#include "platform/tolvane/controls/ToggleButton.h"

namespace tolvane {

/// A switch whose knob lies left or right.
class ToggleSwitch : public ToggleButton {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

 protected:
  const runtime::ClassInfo* styleKind() const override { return &ToggleSwitch::classInfo(); }
  void initialize() override;
};

}  // namespace tolvane
