#include "localserver/rules/MissionPlan.h"

#include "platform/runtime/Text.h"

namespace yolkmote::server {

namespace {

// In the order of their enums.
constexpr std::string_view GROUPS[] = {"normal", "daily", "event"};
constexpr std::string_view DEEDS[] = {"cooked",     "touched", "usedItem", "changedRoom",
                                      "madeFriend", "level",   "assisted", "delivered"};

template <class Enum>
Enum named(const auto& names, const std::string& name) {
  const auto found = std::ranges::find(names, name);
  if (found == std::end(names)) throw std::runtime_error("missions know no \"" + name + "\"");
  return static_cast<Enum>(found - std::begin(names));
}

}  // namespace

IdMap<MissionPlan> readMissionPlans(const Value& document) {
  IdMap<MissionPlan> plans;
  if (document.isNull()) return plans;
  for (const auto& [key, entry] : document.asMap()) {
    const int32_t id = runtime::toInt(key);
    MissionPlan& plan = plans[id];
    plan.id = id;
    plan.group = named<MissionPlan::Group>(GROUPS, entry["group"].toText("normal"));
    plan.number = entry["number"].asInt();
    plan.deed = named<Deed>(DEEDS, entry["deed"].asText());
    plan.goal = entry["goal"].asInt();
    plan.reward.set(entry["reward"].asMap());
    plan.subject = entry["subject"].toInt();
    plan.category = entry["category"].toInt(-1);
    plan.forerunner = entry["forerunner"].toInt();
  }
  return plans;
}

}  // namespace yolkmote::server
