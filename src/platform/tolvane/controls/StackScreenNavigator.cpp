#include "platform/tolvane/controls/StackScreenNavigator.h"

namespace tolvane {

const runtime::ClassInfo& StackScreenNavigator::classInfo() {
  static const runtime::ClassInfo info = runtime::Describe<StackScreenNavigator>(
      "tolvane.controls.StackScreenNavigator", ScreenNavigator::classInfo());
  return info;
}

Ptr<DisplayObject> StackScreenNavigator::pushScreen(const std::string& id) {
  const auto screen = showScreen(id);
  way_.push_back(id);
  return screen;
}

Ptr<DisplayObject> StackScreenNavigator::popScreen() {
  if (!way_.empty()) way_.pop_back();
  if (!way_.empty()) return showScreen(way_.back());
  clearScreen();
  return nullptr;
}

}  // namespace tolvane
