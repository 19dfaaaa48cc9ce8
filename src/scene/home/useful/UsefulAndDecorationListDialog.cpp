/*
 * Adds a tab of rooms to the list of useful items. layoutBuilt() registers two kinds of row and
 * creates the tab bar, ready() selects the useful tab, and showDecorations() fills the list with
 * the player's rooms and an entry that leads to all of them. When the guide panel exists, shown()
 * resumes a tutorial whose arrow points at the rooms' tab.
 */
#include "scene/home/useful/UsefulAndDecorationListDialog.h"

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/compati/ItemParam.h"
#include "data/player/DecorationPart.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "scene/decoration/DecorationDetailDialog.h"
#include "ui/kit/GoTo.h"

namespace yolkmote {

namespace {
/// The guide's arrows: both point at the tab of the rooms.
enum Arrow { POINTS, POINTS_AND_OPENS };
/// In place of a room's id: the way to all rooms, also those that the player lacks.
constexpr int32_t ALL_ROOMS = -1;
}  // namespace

void UsefulAndDecorationListDialog::layoutBuilt(const BuildResult& built) {
  UsefulListDialog::layoutBuilt(built);
  const auto isRoom = [](const Entry& entry) { return entry.kind == ItemParam::KIND_DECORATION; };
  rows.add("_DecorationListItem", isRoom, [this](Row& row, const Entry& room) {
    row.setText("name", YolkmoteUtil::getItemName(room.kind, room.id));
    showIcon(row, YolkmoteUtil::getItemImageName(room.kind, room.id));
    // The player's current room gets a different pose, but its button is still bound to the
    // details.
    const bool chosen = room.id == UserDataWrapper::decorationPart().getCurrentDecorationId();
    row.pose("", chosen ? "disable" : "enable");
    row.onTap("button", [id = room.id] { DecorationDetailDialog::show(id); });
  });
  rows.add(
      "_DecorationButton", [](const Entry& entry) { return entry.id == ALL_ROOMS; },
      [](Row& row, const Entry&) {
        row.onTap("decorationButton", [] { goTo(STATE_DECORATION); });
      });
  tabs_.emplace(part<quorral::Sprite>("tabGroup"),
                [this](int32_t tab) { tab == TAB_DECORATION ? showDecorations() : showUsefuls(); });
}

void UsefulAndDecorationListDialog::ready() {
  tabs_->select(TAB_USEFUL);
}

void UsefulAndDecorationListDialog::showDecorations() {
  std::vector<Entry> rooms;
  for (const auto& [id, owned] : UserDataWrapper::decorationPart().getAcquiredDecorationMap()) {
    // An owned room that the master data doesn't know is left out of the list.
    if (GameSetting::def().decorationMap.contains(id))
      rooms.push_back({ItemParam::KIND_DECORATION, id});
  }
  // Added after the loop, so the way to all rooms ends the list and is there even for a player
  // without rooms.
  rooms.push_back({ItemParam::KIND_DECORATION, ALL_ROOMS});
  pose("dialogSprite", "pos0");
  rows.show(std::move(rooms));
}

void UsefulAndDecorationListDialog::shown() {
  if (!Engine::getGuideTalkPanel()) return;
  // Index 0 just answers the tab's place, 1 selects the tab first, and other indices get an empty
  // place.
  const GuideArrow arrow = guard(this, [this](int32_t index) -> GuidePlace {
    if (index != POINTS && index != POINTS_AND_OPENS) return {};
    if (index == POINTS_AND_OPENS) tabs_->select(TAB_DECORATION);
    return placeOf(TabBar::tab(TAB_DECORATION));
  });
  // The order sets the priority: the decoration guide is tried when the first call answers false,
  // with the same arrow.
  if (!resumeNoticeTutorial(NoticeFlagData::NOTICE_FIRST_ITEM_INFO, {}, arrow))
    resumeNoticeTutorial(NoticeFlagData::NOTICE_DECO_GUIDE, {}, arrow);
}

Later<void()> UsefulAndDecorationListDialog::reopener() const {
  return always([] { show(); });
}

}  // namespace yolkmote
