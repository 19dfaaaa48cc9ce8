#pragma once

#include <deque>

#include "scene/home/HomeScene.h"
#include "scene/home/hidden/HideYolkmote.h"
#include "scene/home/ui/DelusionButton.h"
#include "scene/home/ui/EventNoticeButton.h"
#include "scene/home/ui/HeavenUI.h"
#include "scene/home/ui/InfoIconUI.h"
#include "scene/home/ui/KitchenwareButton.h"
#include "scene/home/ui/MessageUI.h"
#include "scene/home/ui/MovieButton.h"
#include "scene/home/ui/NoticeButtonUI.h"
#include "scene/home/ui/ZadevovUI.h"
#include "ui/room/HomeScroller.h"
#include "ui/room/SerifUI.h"
#include "ui/room/TouchShield.h"
#include "ui/room/TouchTextGroup.h"
#include "vorel/display/ManuallySpineButton.h"

namespace yolkmote {

/// The parts of home that have a behaviour of their own. They end together, and with them all that
/// they have guarded.
struct HomeWidgets {
  explicit HomeWidgets(HomeScene& home);
  ~HomeWidgets();

  HomeScroller scroller;
  const Ptr<vorel::ManuallySpineButton> creature;
  TouchShield shield;
  const Ptr<DisplayObject> rainbow;
  /// Profile, badges and ticker, which fade on the way to the kitchen wall.
  const Ptr<DisplayObject> fadingGroup;
  SerifUI serif;
  TouchTextGroup touchText;
  HeavenUI heaven;
  DelusionButton delusion;
  std::deque<KitchenwareButton> kitchenwares;  ///< by type
  NoticeButtonUI completed, empty;
  HomePart profile;
  InfoIconUI infoIcon;
  EventNoticeButton eventNotice;
  MovieButton movie;
  ZadevovUI zadevov;
  MessageUI message;
  std::optional<HideYolkmote> hideYolko;

  size_t runningEvents = 0;  ///< how many there were when home was last refreshed
};

}  // namespace yolkmote
