#include "platform/tolvane/controls/ToggleButton.h"

#include "platform/tolvane/core/ToggleGroup.h"

namespace tolvane {

const runtime::ClassInfo& ToggleButton::classInfo() {
  using B = ToggleButton;
  static const runtime::ClassInfo info =
      runtime::Describe<B>("tolvane.controls.ToggleButton", Button::classInfo())
          .property("isSelected", &B::isSelected, &B::setIsSelected)
          .property("defaultSelectedSkin", &B::defaultSelectedSkin, &B::setDefaultSelectedSkin)
          .property("defaultSelectedIcon", &B::defaultSelectedIcon, &B::setDefaultSelectedIcon);
  return info;
}

ToggleButton::~ToggleButton() {
  if (const auto group = group_) group->removeItem(*this);
}

void ToggleButton::dispose() {
  if (isDisposed()) return;
  setToggleGroup(nullptr);
  Button::dispose();
}

void ToggleButton::setIsSelected(bool selected) {
  if (isSelected_ == selected) return;
  if (group_ && !group_->mayTurn(*this, selected)) return;
  isSelected_ = selected;
  invalidate();
  if (group_) group_->onTurned(*this);
  dispatchEventWith(Event::CHANGE);
}

void ToggleButton::setToggleGroup(Ptr<ToggleGroup> group) {
  if (group_ == group) return;
  if (const auto old = std::exchange(group_, nullptr)) old->removeItem(*this);
  group_ = group;
  if (group_) group_->addItem(self<ToggleButton>());
}

void ToggleButton::trigger() {
  Button::trigger();
  if (!isDisposed()) turn();
}

std::vector<std::string> ToggleButton::looks() const {
  if (!isSelected_) return Button::looks();
  return {currentState() + "AndSelected", SELECTED, currentState(), ""};
}

}  // namespace tolvane
