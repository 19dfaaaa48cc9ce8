#pragma once

#include "data/compati/ProgressData.h"

namespace yolkmote {

/// The missions that run, by the keys that the server gives them. They outlast a new login of the
/// same player.
class MissionPart {
 public:
  using Mission = Ptr<MissionData>;

  void init() { *this = MissionPart(); }

  /// A mission, or a list of missions and of [key, new value], where a negative value ends the
  /// mission. Its definition may come later, with newer master data.
  void updateMission(const Value& update);

  Mission getMissionData(int32_t key) const;
  Mission getMissionDataById(int32_t id) const;  ///< by the id of the definition
  const IdMap<Mission>& getMissionTable() const { return missions_; }
  static bool isReached(const Mission& mission);  ///< false for none
  bool isCleared(int32_t key) const;
  bool isClearedById(int32_t id) const;

  void updateDailyMissionKeyList(const MaybeList<int32_t>& keys);  ///< null changes nothing
  const std::vector<int32_t>& getDailyMissionKeyList() const { return dailyKeys_; }
  bool isDailyMission(int32_t key) const;
  /// A second of the game clock; -1 when it isn't known.
  int32_t getNextDailyMissionSupplySecs() const { return nextDailySupplySecs_; }
  void setNextDailyMissionSupplySecs(int32_t secs) { nextDailySupplySecs_ = secs; }
  int32_t getNumEventMission() const;  ///< how many events have missions

 private:
  void store(const Mission& mission, const Value& update);
  void updateValue(int32_t key, int32_t value, const Value& update);
  void finish(int32_t key);
  void reportUnknown(int32_t key, int32_t value, const Value& update, bool isError) const;

  IdMap<Mission> missions_;
  IdMap<Mission> missionsById_;
  std::vector<int32_t> dailyKeys_;
  int32_t nextDailySupplySecs_ = -1;
};

}  // namespace yolkmote
