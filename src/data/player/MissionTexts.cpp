/*
 * Builds the texts of a mission from the UI texts of the game settings, filling in its goal and
 * the name of what its condition refers to.
 */
#include "data/GameSetting.h"
#include "data/compati/ProgressData.h"
#include "platform/runtime/Text.h"

namespace yolkmote {

namespace {

/// What the condition of a mission is called; empty for an unknown condition.
std::optional<std::string> conditionName(const std::string& condition, const Value& value) {
  if (condition == MissionWords::CONDITION_COOKING_CATEGORY)
    return GameSetting::getUIText(value.toText());
  if (condition == MissionWords::CONDITION_YOLKMOTE_TARGET) {
    const auto creature = GameSetting::getYolkmote(value.toInt());
    // An unknown id gives an empty name, which still replaces the placeholder; only an unknown
    // condition leaves the placeholder in the text.
    return creature ? creature->name : "";
  }
  if (condition == MissionWords::CONDITION_USE_USEFUL_ITEM) {
    const auto useful = GameSetting::getUseful(value.toInt());
    return useful ? useful->name : "";
  }
  return {};
}

}  // namespace

const MissionParam& MissionData::parameters() const {
  // The static object gives the reference something lasting to point to when the mission has no
  // parameters.
  static const MissionParam none;
  return param ? *param : none;
}

std::string MissionData::title() const {
  const std::string text = runtime::replaceFirst(GameSetting::getUIText(parameters().titleKey),
                                                 "<GOAL_VALUE>", runtime::toText(goal()));
  const std::vector<Value>& condition = orEmpty(parameters().titleParam);
  // The first element is the condition and the second its value, so a shorter list has nothing to
  // fill in.
  if (condition.size() < 2) return text;
  const auto name = conditionName(condition[0].toText(), condition[1]);
  return name ? runtime::replaceFirst(text, "<VALUE_1>", *name) : text;
}

std::string MissionData::targetDesc() const {
  const std::string& key = parameters().targetDescKey;
  // Without a key of its own the mission uses one for its type: type 3 gives
  // "%mission.defaultTargetDesc.type3".
  return GameSetting::getUIText(
      key.empty() ? "%mission.defaultTargetDesc.type" + runtime::toText(type()) : key);
}

std::string MissionData::nextTitle() const {
  const std::string& key = parameters().nextTitleKey;
  return key.empty() ? "" : GameSetting::getUIText(key);
}

}  // namespace yolkmote
