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
  void removeScreen(const std::string& id);
  bool hasScreen(const std::string& id) const { return items_.count(id) != 0; }

  /// Throws for a name that nobody added.
  Ptr<DisplayObject> showScreen(const std::string& id);
  void clearScreen();
  const std::string& activeScreenID() const { return activeId_; }  ///< empty for none
  const Ptr<DisplayObject>& activeScreen() const { return active_; }

 protected:
  void refresh() override;

 private:
  void takeAway();

  std::map<std::string, Ptr<ScreenNavigatorItem>> items_;
  std::string activeId_;
  Ptr<DisplayObject> active_;
};

}  // namespace tolvane
