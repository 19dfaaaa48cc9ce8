#pragma once

#include "platform/tolvane/controls/ScrollBar.h"

namespace tolvane {

/// A thumb without a track.
class SimpleScrollBar : public ScrollBar {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

 protected:
  const runtime::ClassInfo* styleKind() const override { return &SimpleScrollBar::classInfo(); }
  void initialize() override;
};

}  // namespace tolvane
