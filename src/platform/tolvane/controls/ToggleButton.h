#pragma once

#include "platform/tolvane/controls/Button.h"

namespace tolvane {

class ToggleGroup;

/// A button that stays selected. While TRIGGERED is sent, isSelected() still tells what was before
/// the tap; then it turns, and Event::CHANGE follows.
class ToggleButton : public Button {
 public:
  /// The look of all selected states that have none of their own, which are named such as
  /// "downAndSelected".
  static constexpr const char* SELECTED = "selected";

  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }
  ~ToggleButton() override;
  void dispose() override;

  bool isSelected() const { return isSelected_; }
  void setIsSelected(bool selected);
  /// Of the buttons of a group, exactly one is selected.
  void setToggleGroup(Ptr<ToggleGroup> group);

  Ptr<DisplayObject> defaultSelectedSkin() const { return skinForState(SELECTED); }
  void setDefaultSelectedSkin(Ptr<DisplayObject> skin) {
    setSkinForState(SELECTED, std::move(skin));
  }
  Ptr<DisplayObject> defaultSelectedIcon() const { return iconForState(SELECTED); }
  void setDefaultSelectedIcon(Ptr<DisplayObject> icon) {
    setIconForState(SELECTED, std::move(icon));
  }

 protected:
  const runtime::ClassInfo* styleKind() const override { return &ToggleButton::classInfo(); }
  void trigger() override;
  /// What a tap does to the selection.
  virtual void turn() { setIsSelected(!isSelected_); }
  std::vector<std::string> looks() const override;

 private:
  friend class ToggleGroup;

  bool isSelected_ = false;
  Ptr<ToggleGroup> group_;
};

}  // namespace tolvane
