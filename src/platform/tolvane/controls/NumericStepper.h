#pragma once

#include "platform/tolvane/controls/Button.h"
#include "platform/tolvane/controls/Label.h"
#include "platform/tolvane/controls/RangeControl.h"

namespace tolvane {

/// A number with a button to lower and one to raise it by a step.
class NumericStepper : public RangeControl {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  NumericStepper();

 protected:
  void refresh() override;

 private:
  Ptr<Button> makeButton(const char* sign, int32_t direction);

  Ptr<Button> less_, more_;
  Ptr<Label> number_ = std::make_shared<Label>();
};

}  // namespace tolvane
