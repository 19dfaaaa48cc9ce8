#pragma once

#include "localserver/Call.h"
#include "localserver/rules/MissionPlan.h"

namespace yolkmote::server {

/// Moves the player's missions that ask for the deed.
void count(Call& call, Deed deed, int32_t times = 1, int32_t subject = 0);

/// A mission of the player. One that is cleared stays until its day or round ends.
struct Mission {
  int32_t key = 0, id = 0, value = 0;
  int32_t end = 0;  ///< 0: never
  bool rewarded = false;
  KEPT(Mission, key, id, value, end, rewarded)
};

struct Missions {
  std::vector<Mission> running;
  std::vector<Mission> ended;  ///< the latest few: the clock may be put back to their days
  int32_t lastKey = 0;
  KEPT(Missions, running, ended, lastKey)
};

/// His missions as they are now: those that ran out are ended, and those that are due have begun.
Missions& missionsOf(Call& call);
bool hasEventMissions(Call& call);
bool isDaily(const Call& call, const Mission& mission);
Ptr<MissionData> describe(const Call& call, const Mission& mission);
/// Mails the reward if the mission is cleared and that was not done yet; answers whether it did.
bool rewardOnce(Call& call, Mission& mission);

}  // namespace yolkmote::server
