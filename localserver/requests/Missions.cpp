// Missions, as the game is told them.
#include "localserver/rules/Missions.h"

#include "data/compati/ProgressData.h"
#include "localserver/Topic.h"
#include "localserver/World.h"
#include "localserver/rules/Calendar.h"

namespace yolkmote::server {

namespace {

constexpr int32_t ENDED = -1;

struct ToldMissions {
  IdMap<int32_t> values;  ///< by key
  bool begun = false;
  KEPT(ToldMissions, values, begun)
};

/// Sends what differs from what this login knows. The game keeps its missions over a login, so that
/// begins by ending those that ran out lately.
void tellMissions(Call& call) {
  const Missions& missions = missionsOf(call);
  ToldMissions& told = call.sinceLogin<ToldMissions>();
  const bool isFirst = !std::exchange(told.begun, true);
  IdMap<int32_t> known = std::exchange(told.values, {});
  if (isFirst) {
    for (const Mission& mission : missions.ended) known[mission.key] = 0;
  }
  Value::List changes, dailyKeys;
  for (const Mission& mission : missions.running) {
    const auto before = known.extract(mission.key);
    if (!before) {
      changes.push_back(describe(call, mission));
    } else if (before.mapped() != mission.value) {
      changes.push_back(Value::List{mission.key, mission.value});
    }
    told.values[mission.key] = mission.value;
    if (isDaily(call, mission)) dailyKeys.push_back(mission.key);
  }
  for (const auto& [key, value] : known) changes.push_back(Value::List{key, ENDED});
  if (changes.empty() && !isFirst) return;
  call.tellExtra(Value::List{Words::RESPONSE_EXTRA_MODIFIED_MISSION, changes, dailyKeys,
                             Value::List{endOfDay()}});
}

Value takeCleared(Call& call) {
  Value::List cleared;
  for (Mission& mission : missionsOf(call).running) {
    if (rewardOnce(call, mission)) cleared.push_back(describe(call, mission));
  }
  return cleared;
}

void orderDeed(Call& call) {
  const int32_t subject = call.numbers().size() > 2 ? call.number(2) : 0;
  count(call, static_cast<Deed>(call.number(0)), call.number(1), subject);
}

/// For stories that are not about missions: those that run now never bring a reward.
void orderQuiet(Call& call) {
  for (Mission& mission : missionsOf(call).running) mission.rewarded = true;
}

}  // namespace

void missionsTopic(Topic& topic) {
  topic.answerAgain(Words::GENERAL_CHECK_CLEARED_MISSION, takeCleared);
  topic.afterEach(tellMissions);
  topic.order("deed", orderDeed);  // DEED,TIMES[,SUBJECT]
  topic.order("quietMissions", orderQuiet);
}

}  // namespace yolkmote::server
