/*
 * Keeps one button of a group selected by turning the others off when one is turned on. While
 * turning_ is set, mayTurn() lets a selected button go off and onTurned() returns at once, so the
 * group's own changes neither recurse nor send events.
 */
#include "platform/tolvane/core/ToggleGroup.h"

namespace tolvane {

Ptr<ToggleButton> ToggleGroup::getItemAt(int32_t index) const {
  return index >= 0 && index < numItems() ? items_[index]->self<ToggleButton>() : nullptr;
}

void ToggleGroup::addItem(const Ptr<ToggleButton>& item) {
  if (std::find(items_.begin(), items_.end(), item.get()) != items_.end()) return;
  // Read before the button joins, while an empty list still marks it as the first.
  const bool selects = item->isSelected() || items_.empty();
  items_.push_back(item.get());
  item->setToggleGroup(shared_from_this());
  if (!selects) return;
  if (item->isSelected()) return onTurned(*item);
  item->setIsSelected(true);
}

void ToggleGroup::removeItem(ToggleButton& item) {
  const auto place = std::find(items_.begin(), items_.end(), &item);
  if (place == items_.end()) return;
  const auto index = static_cast<int32_t>(place - items_.begin());
  items_.erase(place);
  if (item.group_.get() == this) item.group_ = nullptr;
  if (!item.isSelected() || items_.empty()) return;
  turning_ = true;
  // The button that moved into the gap takes over, or the last one: after index 2 of 3 is removed,
  // index 1 is selected.
  items_[std::min(index, numItems() - 1)]->setIsSelected(true);
  turning_ = false;
}

int32_t ToggleGroup::selectedIndex() const {
  const auto selected = std::find_if(items_.begin(), items_.end(),
                                     [](const auto* item) { return item->isSelected(); });
  return selected == items_.end() ? -1 : static_cast<int32_t>(selected - items_.begin());
}

void ToggleGroup::setSelectedIndex(int32_t index) {
  if (const auto item = getItemAt(index)) item->setIsSelected(true);
}

bool ToggleGroup::mayTurn(const ToggleButton& item, bool selected) const {
  return selected || turning_ || !item.isSelected();
}

void ToggleGroup::onTurned(const ToggleButton& item) {
  if (turning_ || !item.isSelected()) return;
  turning_ = true;
  for (ToggleButton* other : std::vector<ToggleButton*>(items_)) {
    if (other != &item) other->setIsSelected(false);
  }
  // Cleared before the event, so that a listener can select another button.
  turning_ = false;
  dispatchEventWith(Event::CHANGE);
}

}  // namespace tolvane
