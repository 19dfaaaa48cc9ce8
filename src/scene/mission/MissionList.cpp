#include "scene/mission/MissionList.h"

#include "data/GameSetting.h"
#include "data/TimeZoneUtil.h"
#include "data/player/EventPart.h"
#include "data/player/MissionPart.h"
#include "data/player/UserDataWrapper.h"
#include "scene/mission/MissionDetailDialog.h"
#include "scene/mission/MissionProgress.h"

namespace yolkmote {

namespace {

std::string hoursLeft(int64_t seconds) {
  return uiText("mission.daily.time",
                static_cast<int32_t>(std::max<int64_t>(seconds, 0) / TimeZoneUtil::HOUR));
}

}  // namespace

bool MissionList::Entry::isAchieved() const {
  return MissionPart::isReached(record);
}

void MissionList::setup(Screen& screen, std::string_view path) {
  rows_.setup(screen, path, "_MissionItem_1", {.left = 15, .empty = "empty"},
              [this](Row& row, const Entry& entry) { bind(row, entry); });
}

void MissionList::collect(Type type) {
  const MissionPart& player = UserDataWrapper::missionPart();
  type_ = type;
  column_.reset();
  missions_.clear();
  if (type == TYPE_DAILY_MISSION) {
    for (const int32_t key : player.getDailyMissionKeyList()) {
      if (const auto record = player.getMissionData(key))
        missions_.push_back({record->number(), record->id, record});
    }
  } else {
    for (const auto& [id, def] : GameSetting::def().missionMap) {
      if (def->number > 0 && (def->eventId > 0) == (type == TYPE_EVENT_MISSION))
        missions_.push_back({def->number, id, player.getMissionDataById(id)});
    }
  }
  std::ranges::sort(missions_, {},
                    [](const Entry& each) { return std::pair(each.number, each.id); });
}

size_t MissionList::achieved() const {
  return static_cast<size_t>(std::ranges::count_if(missions_, &Entry::isAchieved));
}

void MissionList::updateList(Column column) {
  descending_ = column == std::exchange(column_, column) && !descending_;
  std::vector<Entry> shown;
  std::ranges::copy_if(missions_, std::back_inserter(shown), [column](const Entry& entry) {
    return column == SORT_NUMBER || entry.isAchieved() == (column == SORT_ACHIEVE);
  });
  if (descending_) std::ranges::reverse(shown);
  rows_.show(std::move(shown));
}

void MissionList::bind(Row& row, const Entry& entry) const {
  const Ptr<MissionData>& record = entry.record;
  const bool isTimed = record && type_ != TYPE_NORMAL_MISSION;
  row.setText("number", StringUtil::decimalFormat(uiText("mission.number.format"), entry.number));
  row.setShown("incompleteGroup", !entry.isAchieved());
  row.setShown("completeGroup", entry.isAchieved());
  row.setShown("hiddenFrame", !record);
  row.setShown("gauge", record != nullptr);
  row.setShown("detailButton", record != nullptr);
  row.setShown("timeGroup", isTimed);
  row.setText("name", record ? record->title() : uiText("mission.title.invisible"));
  if (!record) {
    for (const char* value : {"num", "max"}) row.setText(value, uiText("mission.value.invisible"));
    return;
  }
  showProgress(row, *record);
  row.setPicture("star", type_ == TYPE_EVENT_MISSION ? "challenge0@star01_p" : "challenge0@star01");
  row.onTap("detailButton", [record] { MissionDetailDialog::show(record); });
  writeCountdown(row, entry);
}

void MissionList::updateCountdowns() {
  for (Row* row : rows_.rowsInSight()) writeCountdown(*row, rows_.records().at(row->index));
}

void MissionList::writeCountdown(Row& row, const Entry& entry) const {
  if (!entry.record || type_ == TYPE_NORMAL_MISSION) return;
  if (type_ == TYPE_DAILY_MISSION) {
    const int64_t supply = UserDataWrapper::missionPart().getNextDailyMissionSupplySecs();
    return row.setText("time", hoursLeft(supply - TimeZoneUtil::epochMillisToOffsetSecs()));
  }
  const auto def = GameSetting::getMission(entry.id);
  if (!def) return;
  const int32_t rest = UserDataWrapper::eventPart().getRestTimeSecs(def->eventId);
  row.setText("time", rest > TimeZoneUtil::DAY
                          ? uiText("mission.event.time", rest / TimeZoneUtil::DAY)
                          : hoursLeft(rest));
}

}  // namespace yolkmote
