#pragma once

#include "platform/tolvane/controls/ToggleButton.h"

namespace tolvane {

/// One choice of several, which share a toggle group. A tap never turns it off.
class Radio : public ToggleButton {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

 protected:
  const runtime::ClassInfo* styleKind() const override { return &Radio::classInfo(); }
  void initialize() override;
  void turn() override { setIsSelected(true); }
};

}  // namespace tolvane
