#include "localserver/rules/Missions.h"

#include "data/compati/ProgressData.h"
#include "data/compati/YolkmoteDefs.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Mails.h"
#include "localserver/rules/Progress.h"

namespace yolkmote::server {

namespace {

constexpr int32_t RANK_FOR_EVENTS = 5;
/// Enough for a game that slept for two weeks while its player went on elsewhere.
constexpr size_t ENDED_KEYS_KEPT = 48;

enum Group { NORMAL, DAILY, EVENT };

struct Reward {
  int32_t kind, id, num;
};
using Kind = ItemKinds;

struct Plan {
  int32_t id;  ///< of the definition, and of the title
  Group group;
  int32_t number;
  Deed deed;
  int32_t goal;
  Reward reward;
  int32_t subject = 0;     ///< 0: any
  int32_t category = -1;   ///< of the creature; -1: any
  int32_t forerunner = 0;  ///< whose count this one carries on
};

const Plan PLANS[] = {
    {1, NORMAL, 1, Deed::COOKED, 3, {Kind::KIND_MONEY, 0, 500}},
    {2, NORMAL, 2, Deed::COOKED, 15, {Kind::KIND_FREE_METAL, 0, 5}, 0, -1, 1},
    {3, NORMAL, 3, Deed::COOKED, 50, {Kind::KIND_COMMENT, 6, 1}, 0, -1, 2},
    {4, NORMAL, 4, Deed::COOKED, 3, {Kind::KIND_USEFUL, 3, 2}, 2},
    {5, NORMAL, 5, Deed::COOKED, 5, {Kind::KIND_COMMENT, 5, 1}, 0, YolkmoteDef::CATEGORY_MORNING},
    {6, NORMAL, 6, Deed::USED_ITEM, 3, {Kind::KIND_MONEY, 0, 1000}, 1},
    {7, NORMAL, 7, Deed::CHANGED_ROOM, 1, {Kind::KIND_STAMP, 1, 3}},
    {8, NORMAL, 8, Deed::MADE_FRIEND, 5, {Kind::KIND_FREE_METAL, 0, 5}},
    {9, NORMAL, 9, Deed::LEVEL, 15, {Kind::KIND_FREE_METAL, 0, 10}},
    {101, DAILY, 1, Deed::COOKED, 3, {Kind::KIND_MONEY, 0, 300}},
    {102, DAILY, 2, Deed::TOUCHED, 200, {Kind::KIND_MONEY, 0, 200}},
    {103, DAILY, 3, Deed::ASSISTED, 2, {Kind::KIND_FREE_METAL, 0, 1}},
    {201, EVENT, 1, Deed::COOKED, 3, {Kind::KIND_FREE_METAL, 0, 5}, 13},
    {202, EVENT, 2, Deed::DELIVERED, 20, {Kind::KIND_USEFUL, 62, 1}},
    {203, EVENT, 3, Deed::COOKED, 5, {Kind::KIND_USEFUL, 8, 1}, 0, YolkmoteDef::CATEGORY_MORNING},
};

const Plan& planOf(const Mission& mission) {
  const auto plan = std::ranges::find(PLANS, mission.id, &Plan::id);
  require(plan != std::end(PLANS), "an unknown mission");
  return *plan;
}

bool isCleared(const Mission& mission) {
  return mission.value >= planOf(mission).goal;
}

/// Friends and rooms open later than the missions, and nobody is asked for what he can't do yet.
int32_t featureFor(const Plan& plan) {
  switch (plan.deed) {
    case Deed::MADE_FRIEND:
    case Deed::ASSISTED:
      return FeatureDef::TYPE_FRIEND;
    case Deed::CHANGED_ROOM:
      return FeatureDef::TYPE_ROOM_DECO;
    default:
      return plan.group == DAILY ? FeatureDef::TYPE_MISSION_DAILY : FeatureDef::TYPE_MISSION;
  }
}

bool isOpen(Call& call, const Plan& plan) {
  return plan.group == EVENT ? hasEventMissions(call) : hasFeature(call, featureFor(plan));
}

int32_t endOf(Group group) {
  return group == DAILY ? endOfDay() : group == EVENT ? endOfRound() : 0;
}

void rememberEnd(Missions& missions, const Mission& mission) {
  missions.endedKeys.push_back(mission.key);
  if (missions.endedKeys.size() > ENDED_KEYS_KEPT)
    missions.endedKeys.erase(missions.endedKeys.begin());
}

void endWhatIsGone(const GameDef& master, Missions& missions) {
  std::erase_if(missions.running, [&](const Mission& mission) {
    if (master.missionMap.contains(mission.id) && std::ranges::count(PLANS, mission.id, &Plan::id))
      return false;
    std::printf("mission %d is gone, and has ended for one who had it\n", mission.id);
    rememberEnd(missions, mission);
    return true;
  });
}

void endWhatRanOut(Call& call, Missions& missions) {
  const auto ranOut = [&](const Mission& mission) {
    const Group group = planOf(mission).group;
    return mission.end != endOf(group) || (group == EVENT && !eventRuns(call, FESTIVAL));
  };
  for (Mission& mission : missions.running) {
    if (!ranOut(mission)) continue;
    rewardOnce(call, mission);
    rememberEnd(missions, mission);
  }
  std::erase_if(missions.running, ranOut);
}

void beginWhatIsDue(Call& call, Missions& missions) {
  const auto runningOf = [&](int32_t id) -> const Mission* {
    const auto found = std::ranges::find(missions.running, id, &Mission::id);
    return found == missions.running.end() ? nullptr : &*found;
  };
  for (const Plan& plan : PLANS) {
    if (runningOf(plan.id) || !call.master.missionMap.contains(plan.id) || !isOpen(call, plan))
      continue;
    const Mission* forerunner = runningOf(plan.forerunner);
    if (plan.forerunner > 0 && !(forerunner && isCleared(*forerunner))) continue;
    const int32_t value = forerunner ? forerunner->value : 0;
    missions.running.push_back({++missions.lastKey, plan.id, value, endOf(plan.group)});
  }
}

void raise(Mission& mission, int64_t value) {
  mission.value =
      static_cast<int32_t>(std::clamp<int64_t>(value, mission.value, planOf(mission).goal));
}

bool asksFor(const Plan& plan, const GameDef& master, int32_t subject) {
  if (plan.category < 0) return plan.subject == 0 || plan.subject == subject;
  const auto creature = find(master.yolkmoteMap, subject);
  return creature && creature->category == plan.category;
}

MaybeList<Value> conditionOf(const Plan& plan) {
  if (plan.category >= 0) {
    return Value::List{MissionWords::CONDITION_COOKING_CATEGORY,
                       "yolkmote.category." + std::to_string(plan.category)};
  }
  if (plan.subject == 0) return {};
  return Value::List{plan.deed == Deed::COOKED ? MissionWords::CONDITION_YOLKMOTE_TARGET
                                               : MissionWords::CONDITION_USE_USEFUL_ITEM,
                     plan.subject};
}

ItemParam rewardOf(const Plan& plan) {
  return {plan.reward.kind, plan.reward.id, plan.reward.num};
}

}  // namespace

Missions& missionsOf(Call& call) {
  Missions& missions = call.kept<Missions>();
  endWhatIsGone(call.master, missions);
  endWhatRanOut(call, missions);
  beginWhatIsDue(call, missions);
  for (Mission& mission : missions.running) {
    if (planOf(mission).deed == Deed::LEVEL) raise(mission, call.data().rank);
  }
  return missions;
}

void count(Call& call, Deed deed, int32_t times, int32_t subject) {
  for (Mission& mission : missionsOf(call).running) {
    const Plan& plan = planOf(mission);
    if (plan.deed == deed && asksFor(plan, call.master, subject)) {
      raise(mission, int64_t{mission.value} + times);
    }
  }
}

bool hasEventMissions(Call& call) {
  return call.data().rank >= RANK_FOR_EVENTS && eventRuns(call, FESTIVAL);
}

bool isDaily(const Mission& mission) {
  return planOf(mission).group == DAILY;
}

Ptr<MissionData> describe(const Mission& mission) {
  const Plan& plan = planOf(mission);
  const auto param = std::make_shared<MissionParam>();
  param->number = plan.number;
  param->type = plan.goal == 1 ? MissionWords::TYPE_ONETIME : MissionWords::TYPE_ACCUMULATION;
  param->goalValue = static_cast<int16_t>(plan.goal);
  param->finishSecs = mission.end;
  param->titleKey = "mission.title." + std::to_string(plan.id);
  param->titleParam = conditionOf(plan);
  param->rewards = {shared(rewardOf(plan))};
  const auto data = std::make_shared<MissionData>();
  data->key = mission.key;
  data->id = static_cast<int16_t>(mission.id);
  data->currentValue = static_cast<int16_t>(mission.value);
  data->param = param;
  return data;
}

bool rewardOnce(Call& call, Mission& mission) {
  if (!isCleared(mission) || std::exchange(mission.rewarded, true)) return false;
  postPresent(call, rewardOf(planOf(mission)), call.inHisLanguage("server.present.mission"));
  return true;
}

}  // namespace yolkmote::server
