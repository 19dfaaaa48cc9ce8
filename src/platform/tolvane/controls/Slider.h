#pragma once

#include "platform/tolvane/controls/TrackControl.h"

namespace tolvane {

/// Sets a value by a thumb; a vertical one grows upwards.
class Slider : public TrackControl {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

 protected:
  const runtime::ClassInfo* styleKind() const override { return &Slider::classInfo(); }
  void initialize() override;
  bool isReversed() const override { return isVertical(); }
};

}  // namespace tolvane
