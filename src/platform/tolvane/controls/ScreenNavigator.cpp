#include "platform/tolvane/controls/ScreenNavigator.h"

namespace tolvane {

const runtime::ClassInfo& ScreenNavigator::classInfo() {
  using C = ScreenNavigator;
  static const runtime::ClassInfo info =
      runtime::Describe<ScreenNavigator>("tolvane.controls.ScreenNavigator",
                                         LayoutGroup::classInfo())
          .property("activeScreenID", &C::activeScreenID);
  return info;
}

void ScreenNavigator::addScreen(const std::string& id, Ptr<ScreenNavigatorItem> item) {
  items_[id] = std::move(item);
}

Ptr<DisplayObject> ScreenNavigator::showScreen(const std::string& id) {
  const auto item = items_.find(id);
  if (item == items_.end()) throw std::invalid_argument("there is no screen \"" + id + "\"");
  if (id == activeId_) return active_;
  takeAway();
  activeId_ = id;
  active_ = addChild(item->second->getScreen());
  dispatchEventWith(Event::CHANGE);
  return active_;
}

void ScreenNavigator::clearScreen() {
  if (!active_) return;
  takeAway();
  dispatchEventWith(Event::CHANGE);
}

void ScreenNavigator::takeAway() {
  if (!active_) return;
  // A screen that was made for this time only is of no more use.
  const auto item = items_.find(activeId_);
  const bool isKept = item != items_.end() && !item->second->factory;
  std::exchange(active_, nullptr)->removeFromParent(!isKept);
  activeId_.clear();
}

void ScreenNavigator::refresh() {
  if (active_ && (hasOwnWidth() || hasOwnHeight())) fit(*active_, size().width, size().height);
  LayoutGroup::refresh();
}

}  // namespace tolvane
