#include "platform/tolvane/controls/TabBar.h"

#include "platform/tolvane/layout/HorizontalLayout.h"

namespace tolvane {

const runtime::ClassInfo& TabBar::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<TabBar>("tolvane.controls.TabBar", ButtonGroup::classInfo())
          .property("selectedIndex", &TabBar::selectedIndex, &TabBar::setSelectedIndex);
  return info;
}

TabBar::TabBar() {
  setLayout(std::make_shared<HorizontalLayout>());
  group_->addEventListener(Event::CHANGE,
                           runtime::guard(this, [this] { dispatchEventWith(Event::CHANGE); }));
}

void TabBar::setSelectedIndex(int32_t index) {
  validate();
  group_->setSelectedIndex(index);
}

Ptr<Button> TabBar::makeButton() {
  const auto tab = std::make_shared<ToggleButton>();
  tab->setDefaultSkin(std::make_shared<quorral::Quad>(100, 40, 0xDDDDDD));
  tab->setDefaultSelectedSkin(std::make_shared<quorral::Quad>(100, 40, 0xFFFFFF));
  group_->addItem(tab);
  return tab;
}

}  // namespace tolvane
