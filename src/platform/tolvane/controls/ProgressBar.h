#pragma once

#include "platform/tolvane/controls/RangeControl.h"

namespace tolvane {

/// A bar that fills with the value.
class ProgressBar : public RangeControl {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  void setBackgroundSkin(Ptr<DisplayObject> skin) { exchange(background_, std::move(skin), 0); }
  void setFillSkin(Ptr<DisplayObject> skin) { exchange(fill_, std::move(skin), numChildren()); }

 protected:
  const runtime::ClassInfo* styleKind() const override { return &ProgressBar::classInfo(); }
  void initialize() override;
  void refresh() override;

 private:
  void exchange(Ptr<DisplayObject>& present, Ptr<DisplayObject> skin, int32_t index);

  Ptr<DisplayObject> background_, fill_;
};

}  // namespace tolvane
