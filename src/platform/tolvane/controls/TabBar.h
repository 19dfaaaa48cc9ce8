#pragma once

#include "platform/quorral/display/Quad.h"
#include "platform/tolvane/controls/ButtonGroup.h"
#include "platform/tolvane/core/ToggleGroup.h"

namespace tolvane {

/// Tabs in a row, one of which is selected. Sends Event::CHANGE.
class TabBar : public ButtonGroup {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  TabBar();

  int32_t selectedIndex() const { return group_->selectedIndex(); }
  void setSelectedIndex(int32_t index);

 protected:
  Ptr<Button> makeButton() override;

 private:
  Ptr<ToggleGroup> group_ = std::make_shared<ToggleGroup>();
};

}  // namespace tolvane
