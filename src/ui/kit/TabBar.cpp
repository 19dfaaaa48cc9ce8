/*
 * Wires the tabs of a layout's bar and keeps track of the selected one. The constructor counts the
 * tabs by their names, and the other methods rely on that count. A tap leads to select(), which
 * marks the tab and then tells the owner.
 */
#include "ui/kit/TabBar.h"

#include "platform/tolvane/controls/ToggleButton.h"
#include "platform/tolvane/core/ToggleGroup.h"

namespace yolkmote {

TabBar::TabBar(Ptr<quorral::Sprite> bar, std::function<void(int32_t)> chosen, bool repeats)
    : UIBase(std::move(bar)), chosen_(std::move(chosen)) {
  // In a group, a tap never turns a toggle button off.
  const auto group = std::make_shared<tolvane::ToggleGroup>();
  // Counting stops at the first missing name: with tabs 0, 1 and 3, count_ is 2 and tab 3 stays
  // unwired.
  for (; findPart(tab(count_)); ++count_) {
    const std::string button = buttonOf(count_);
    if (const auto toggle = std::dynamic_pointer_cast<tolvane::ToggleButton>(part(button)))
      toggle->setToggleGroup(group);
    // The index is captured by value because count_ moves on.
    onTap(button, [this, index = count_, repeats] {
      if (repeats || index != selected_) select(index);
    });
    if (findPart(tab(count_) + ".noticeGroup")) setBadge(count_, 0);
  }
}

std::string TabBar::buttonOf(int32_t index) const {
  const std::string inner = tab(index) + ".toggle_btn";
  return findPart(inner) ? inner : tab(index);
}

void TabBar::spread(const std::vector<int32_t>& indexes) {
  const double barWidth = part("")->width();
  const auto shown = static_cast<int32_t>(indexes.size());
  for (int32_t index = 0; index < count_; ++index) setShown(tab(index), false);
  for (int32_t place = 0; place < shown; ++place) {
    const std::string name = tab(indexes[place]);
    // The state may change the width, so it is set before the width is read.
    if (shown < count_) pose(name, "wide");
    const auto one = part(name);
    // Two tabs of width 100 on a bar of 500 leave gaps of (500 - 200) / 3 = 100 and stand at x 100
    // and 300.
    const double gap = (barWidth - shown * one->width()) / (shown + 1);
    one->setX((place + 1) * gap + place * one->width());
    one->setVisible(true);
  }
}

void TabBar::select(int32_t index) {
  // Marked first, so that the owner already finds the new tab in selected().
  mark(index);
  chosen_(index);
}

void TabBar::mark(int32_t index) {
  selected_ = index;
  for (int32_t i = 0; i < count_; ++i) pose(tab(i), i == index ? "on" : "off");
  // A negative index puts the tabs in "off" and leaves the toggle buttons as they are.
  if (index < 0) return;
  if (const auto toggle = std::dynamic_pointer_cast<tolvane::ToggleButton>(part(buttonOf(index))))
    toggle->setIsSelected(true);
}

void TabBar::setBadge(int32_t index, int32_t number) {
  const std::string badge = tab(index) + ".noticeGroup";
  setShown(badge, number > 0);
  if (findPart(badge + ".num")) setText(badge + ".num", std::to_string(number));
}

}  // namespace yolkmote
