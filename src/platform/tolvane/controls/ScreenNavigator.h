#pragma once

#include "platform/tolvane/controls/LayoutGroup.h"
#include "platform/tolvane/controls/ScreenNavigatorItem.h"

namespace tolvane {

/// Shows one of several screens. Sends Event::CHANGE when it changes.
class ScreenNavigator : public LayoutGroup {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  void addScreen(const std::string& id, Ptr<ScreenNavigatorItem> item);

  /// Throws for a name that nobody added.
  Ptr<DisplayObject> showScreen(const std::string& id);
  void clearScreen();
  const std::string& activeScreenID() const { return activeId_; }  ///< empty for none

 protected:
  void refresh() override;

 private:
  void takeAway();

  std::map<std::string, Ptr<ScreenNavigatorItem>> items_;
  std::string activeId_;
  Ptr<DisplayObject> active_;
};

}  // namespace tolvane
