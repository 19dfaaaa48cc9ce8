#include "localserver/rules/Missions.h"

#include "data/compati/ProgressData.h"
#include "data/compati/YolkmoteDefs.h"
#include "localserver/MasterData.h"
#include "localserver/World.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Mails.h"
#include "localserver/rules/Progress.h"

namespace yolkmote::server {

namespace {

constexpr int32_t RANK_FOR_EVENTS = 5;
/// Enough for a game that slept for two weeks while its player went on elsewhere.
constexpr size_t ENDED_KEPT = 48;

using Plan = MissionPlan;

const IdMap<Plan>& plans(const Call& call) {
  return call.world.masterData.missionPlans();
}

const Plan& planOf(const Call& call, const Mission& mission) {
  const auto plan = plans(call).find(mission.id);
  require(plan != plans(call).end(), "an unknown mission");
  return plan->second;
}

bool isCleared(const Call& call, const Mission& mission) {
  return mission.value >= planOf(call, mission).goal;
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
      return plan.group == Plan::DAILY ? FeatureDef::TYPE_MISSION_DAILY : FeatureDef::TYPE_MISSION;
  }
}

bool isOpen(Call& call, const Plan& plan) {
  return plan.group == Plan::EVENT ? hasEventMissions(call) : hasFeature(call, featureFor(plan));
}

int32_t endOf(Plan::Group group) {
  return group == Plan::DAILY ? endOfDay() : group == Plan::EVENT ? endOfRound() : 0;
}

void rememberEnd(Missions& missions, const Mission& mission) {
  missions.ended.push_back(mission);
  if (missions.ended.size() > ENDED_KEPT) missions.ended.erase(missions.ended.begin());
}

/// One that begins a second time goes on.
void resume(const Missions& missions, Mission& mission) {
  const auto isSame = [&](const Mission& before) {
    return before.id == mission.id && before.end == mission.end;
  };
  const auto last = std::find_if(missions.ended.rbegin(), missions.ended.rend(), isSame);
  if (last == missions.ended.rend()) return;
  mission.value = std::max(mission.value, last->value);
  mission.rewarded = last->rewarded;
}

void endWhatIsGone(Call& call, Missions& missions) {
  std::erase_if(missions.running, [&](Mission& mission) {
    const bool isPlanned = plans(call).contains(mission.id);
    if (isPlanned && call.master.missionMap.contains(mission.id)) return false;
    if (isPlanned) rewardOnce(call, mission);
    std::printf("mission %d is gone, and has ended for one who had it\n", mission.id);
    rememberEnd(missions, mission);
    return true;
  });
}

void endWhatRanOut(Call& call, Missions& missions) {
  const auto ranOut = [&](const Mission& mission) {
    const Plan::Group group = planOf(call, mission).group;
    return mission.end != endOf(group) || (group == Plan::EVENT && !eventRuns(call, FESTIVAL));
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
  for (const auto& [id, plan] : plans(call)) {
    if (runningOf(id) || !call.master.missionMap.contains(id) || !isOpen(call, plan)) continue;
    const Mission* forerunner = runningOf(plan.forerunner);
    if (plan.forerunner > 0 && !(forerunner && isCleared(call, *forerunner))) continue;
    const int32_t value = forerunner ? forerunner->value : 0;
    Mission mission = {++missions.lastKey, id, value, endOf(plan.group)};
    resume(missions, mission);
    missions.running.push_back(mission);
  }
}

void raise(const Call& call, Mission& mission, int64_t value) {
  mission.value =
      static_cast<int32_t>(std::clamp<int64_t>(value, mission.value, planOf(call, mission).goal));
}

bool asksFor(const Plan& plan, const GameDef& master, int32_t subject) {
  if (plan.category < 0) return plan.subject == 0 || plan.subject == subject;
  const auto creature = valueAt(master.yolkmoteMap, subject);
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

}  // namespace

Missions& missionsOf(Call& call) {
  Missions& missions = call.kept<Missions>();
  endWhatIsGone(call, missions);
  endWhatRanOut(call, missions);
  beginWhatIsDue(call, missions);
  for (Mission& mission : missions.running) {
    if (planOf(call, mission).deed == Deed::LEVEL) raise(call, mission, call.data().rank);
  }
  return missions;
}

void count(Call& call, Deed deed, int32_t times, int32_t subject) {
  for (Mission& mission : missionsOf(call).running) {
    const Plan& plan = planOf(call, mission);
    if (plan.deed == deed && asksFor(plan, call.master, subject)) {
      raise(call, mission, int64_t{mission.value} + times);
    }
  }
}

bool hasEventMissions(Call& call) {
  return call.data().rank >= RANK_FOR_EVENTS && eventRuns(call, FESTIVAL);
}

bool isDaily(const Call& call, const Mission& mission) {
  return planOf(call, mission).group == Plan::DAILY;
}

Ptr<MissionData> describe(const Call& call, const Mission& mission) {
  const Plan& plan = planOf(call, mission);
  const auto param = std::make_shared<MissionParam>();
  param->number = plan.number;
  param->type = plan.goal == 1 ? MissionWords::TYPE_ONETIME : MissionWords::TYPE_ACCUMULATION;
  param->goalValue = static_cast<int16_t>(plan.goal);
  param->finishSecs = mission.end;
  param->titleKey = "mission.title." + std::to_string(plan.id);
  param->titleParam = conditionOf(plan);
  param->rewards = {shared(plan.reward)};
  const auto data = std::make_shared<MissionData>();
  data->key = mission.key;
  data->id = static_cast<int16_t>(mission.id);
  data->currentValue = static_cast<int16_t>(mission.value);
  data->param = param;
  return data;
}

bool rewardOnce(Call& call, Mission& mission) {
  if (!isCleared(call, mission) || std::exchange(mission.rewarded, true)) return false;
  postPresent(call, planOf(call, mission).reward, call.inHisLanguage("server.present.mission"));
  return true;
}

}  // namespace yolkmote::server
