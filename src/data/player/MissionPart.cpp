/*
 * Applies mission updates to two tables, one by key and one by definition id, and answers from
 * them whether a goal is reached. Both tables point to the same mission objects, so a new value
 * set through the key is also seen through the id. Whole missions replace entries, while pairs
 * change or end them.
 */
#include "data/player/MissionPart.h"

#include <algorithm>
#include <set>

#include "data/GameSetting.h"
#include "platform/runtime/Text.h"
#include "util/Logger.h"

namespace yolkmote {

namespace {

void logMission(const MissionData& mission, const Value& update) {
  Logger::debug("key:{}, title:{}, value:{}, data:{}", mission.key, mission.title(),
                int32_t{mission.currentValue}, update);
}

}  // namespace

void MissionPart::updateMission(const Value& update) {
  if (const auto mission = update.maybe<MissionData>()) return store(mission, update);
  if (!update.isList()) return;
  // These live outside the try block so that the report can name the last pair read. Elements
  // applied before an exception stay applied, and those after it are skipped.
  int32_t key = 0, value = 0;
  try {
    for (const Value& element : update.asList()) {
      if (const auto mission = element.maybe<MissionData>()) {
        store(mission, element);
      } else if (element.isList() && element.size() == 2) {
        key = element.at(0).asInt();
        value = element.at(1).asInt();
        // Zero is an ordinary value; only a negative one ends the mission.
        value < 0 ? finish(key) : updateValue(key, value, element);
      }
    }
  } catch (const std::exception&) {
    reportUnknown(key, value, update, true);
  }
}

void MissionPart::store(const Mission& mission, const Value& update) {
  missions_[mission->key] = mission;
  // A mission without a positive id can only be found by its key.
  if (mission->id > 0) missionsById_[mission->id] = mission;
  logMission(*mission, update);
}

void MissionPart::updateValue(int32_t key, int32_t value, const Value& update) {
  const Mission mission = getMissionData(key);
  if (!mission) return reportUnknown(key, value, update, false);
  mission->currentValue = static_cast<int16_t>(value);
  logMission(*mission, update);
}

// The local pointer keeps the mission at hand after its key is erased. If key 5 and later key 6
// were stored for id 9, finishing 5 leaves id 9 pointing to the mission of key 6.
void MissionPart::finish(int32_t key) {
  Logger::debug("finished mission key:{}", key);
  const Mission mission = getMissionData(key);
  if (!mission) return;
  missions_.erase(key);
  // The definition may have a new mission by now.
  if (getMissionDataById(mission->id) == mission) missionsById_.erase(mission->id);
}

void MissionPart::reportUnknown(int32_t key, int32_t value, const Value& update,
                                bool isError) const {
  std::string keys;
  for (const auto& [known, mission] : missions_) keys += runtime::toText(known) + ",";
  // Both choices need the same explicit argument types so that the conditional yields one function
  // pointer type.
  const auto log = isError ? Logger::error<int32_t, int32_t, Value, std::string>
                           : Logger::info<int32_t, int32_t, Value, std::string>;
  log("missionTable[key] is null.key:{}, value:{}, data:{}, missionTable keys:{}", key, value,
      update, keys);
}

MissionPart::Mission MissionPart::getMissionData(int32_t key) const {
  return valueAt(missions_, key);
}
MissionPart::Mission MissionPart::getMissionDataById(int32_t id) const {
  return valueAt(missionsById_, id);
}
bool MissionPart::isReached(const Mission& mission) {
  return mission && mission->currentValue >= mission->goal();
}
bool MissionPart::isCleared(int32_t key) const {
  return isReached(getMissionData(key));
}
bool MissionPart::isClearedById(int32_t id) const {
  return isReached(getMissionDataById(id));
}

void MissionPart::updateDailyMissionKeyList(const MaybeList<int32_t>& keys) {
  if (keys) dailyKeys_ = *keys;
}
bool MissionPart::isDailyMission(int32_t key) const {
  return std::ranges::count(dailyKeys_, key) > 0;
}

int32_t MissionPart::getNumEventMission() const {
  // The set counts an event once however many missions it has: missions of events 4, 4 and 7 give
  // 2.
  std::set<int32_t> eventIds;
  for (const auto& [id, mission] : missionsById_) {
    const auto def = GameSetting::getMission(id);
    if (def && def->eventId > 0) eventIds.insert(def->eventId);
  }
  return static_cast<int32_t>(eventIds.size());
}

}  // namespace yolkmote
