#pragma once

#include "platform/tolvane/controls/ScreenNavigator.h"

namespace tolvane {

/// Goes from screen to screen and back again.
class StackScreenNavigator : public ScreenNavigator {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  Ptr<DisplayObject> pushScreen(const std::string& id);
  /// Back to the screen before; null when this was the first.
  Ptr<DisplayObject> popScreen();

 private:
  std::vector<std::string> way_;
};

}  // namespace tolvane
