#pragma once

#include "scene/mission/MissionList.h"
#include "ui/kit/Screen.h"
#include "ui/kit/TabBar.h"

namespace yolkmote {

/// The board of missions: a tab for each kind that the player has, and how far each has come.
class MissionScene : public Screen {
 public:
  MissionScene() : Screen("MissionLayout") {}

  void advanceTime(double seconds) override;

 private:
  using Type = MissionList::Type;

  void layoutBuilt(const BuildResult&) override;
  void addedToContainer() override;

  void placeTabs();
  void showTab(Type type);
  void resumeTalk(int32_t notice);
  GuidePlace getGuideArrowPos(int32_t type) const;

  std::vector<Type> types_;  ///< those with a tab, from left to right
  std::optional<TabBar> tabs_, columns_;
  MissionList list_;
  double sinceCountdowns_ = 0;
};

}  // namespace yolkmote
