#include "scene/mission/MissionScene.h"

#include "data/compati/FeatureDefs.h"
#include "data/compati/UserData.h"
#include "data/player/FeaturePart.h"
#include "data/player/MissionPart.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "ui/kit/GoTo.h"

namespace yolkmote {

namespace {

using Player = UserDataWrapper;
using Notices = NoticeFlagData;
using enum MissionList::Type;

constexpr double COUNTDOWN_SECS = 1;

bool isPending(int32_t notice, int32_t feature) {
  return player().isCanStartNoticeFlag(notice) && hasFeature(feature);
}
bool missionTalkPends() {
  return isPending(Notices::NOTICE_MISSION_INFO, FeatureDef::TYPE_MISSION);
}
bool dailyTalkPends() {
  return isPending(Notices::NOTICE_MISSION_DAILY_INFO, FeatureDef::TYPE_MISSION_DAILY);
}
bool eventTalkPends() {
  return player().isCanStartNoticeFlag(Notices::NOTICE_MISSION_EVENT_INFO) &&
         Engine::getGuideTalkPanel();
}

/// The event tab waits for its own talk while an earlier one runs.
std::vector<MissionList::Type> typesWithTab() {
  const bool isHeldBack = eventTalkPends() && (missionTalkPends() || dailyTalkPends());
  std::vector<MissionList::Type> types;
  if (Player::missionPart().getNumEventMission() > 0 && !isHeldBack)
    types.push_back(TYPE_EVENT_MISSION);
  if (hasFeature(FeatureDef::TYPE_MISSION_DAILY)) types.push_back(TYPE_DAILY_MISSION);
  types.push_back(TYPE_NORMAL_MISSION);
  return types;
}

}  // namespace

void MissionScene::layoutBuilt(const BuildResult&) {
  list_.setup(*this, "list");
  columns_.emplace(
      part<quorral::Sprite>("columnGroup"),
      [this](int32_t column) { list_.updateList(static_cast<MissionList::Column>(column)); }, true);
  tabs_.emplace(
      part<quorral::Sprite>("tabGroup"),
      [this](int32_t type) {
        showTab(static_cast<Type>(type));
        if (dailyTalkPends()) resumeTalk(Notices::NOTICE_MISSION_DAILY_INFO);
      },
      true);
  types_ = typesWithTab();
  placeTabs();
  const Type first = dailyTalkPends() && !missionTalkPends() ? TYPE_DAILY_MISSION : types_.front();
  tabs_->mark(first);
  showTab(first);
}

void MissionScene::placeTabs() {
  const bool allFit = std::ssize(types_) == tabs_->count();
  setShown("tabGroup", types_.size() > 1);
  pose("", types_.size() > 1 ? "pos1" : "pos0");
  tabs_->spread({types_.begin(), types_.end()});
  for (const Type type : types_) {
    for (const char* face : {"on", "off"}) {
      setPicture("tabGroup." + TabBar::tab(type) + "." + face,
                 std::string(allFit ? "profile0" : "challenge0") + "@btn_" + face);
    }
  }
}

void MissionScene::showTab(Type type) {
  for (int32_t each = 0; each < tabs_->count(); ++each)
    setShown("bg" + std::to_string(each), each == type);
  list_.collect(type);
  setPicture("score.star",
             type == TYPE_EVENT_MISSION ? "challenge0@star03_p" : "challenge0@star03");
  setText("achieve", std::to_string(list_.achieved()));
  setText("maxAchieve", std::to_string(list_.total()));
  columns_->select(MissionList::SORT_NUMBER);
}

void MissionScene::addedToContainer() {
  setBackButtonCallback(guard(this, goHomeUnlessGuided));
  showResidentMenuUI(VISIBLE_ON_ALL);
  if (missionTalkPends()) {
    resumeTalk(Notices::NOTICE_MISSION_INFO);
  } else if (dailyTalkPends()) {
    resumeTalk(Notices::NOTICE_MISSION_DAILY_INFO);
  } else if (eventTalkPends()) {
    resumeTalk(Notices::NOTICE_MISSION_EVENT_INFO);
  }
}

void MissionScene::resumeTalk(int32_t notice) {
  resumeNoticeTutorial(notice, {},
                       guard(this, [this](int32_t type) { return getGuideArrowPos(type); }));
}

GuidePlace MissionScene::getGuideArrowPos(int32_t type) const {
  if (types_.size() == 1 || std::ranges::count(types_, type) == 0) return {};
  return tabs_->placeOf(TabBar::tab(type));
}

void MissionScene::advanceTime(double seconds) {
  Screen::advanceTime(seconds);
  sinceCountdowns_ += seconds;
  if (sinceCountdowns_ < COUNTDOWN_SECS) return;
  sinceCountdowns_ = 0;
  list_.updateCountdowns();
}

}  // namespace yolkmote
