// What the game reports of the touches in the room.
#include "data/compati/Constants.h"
#include "data/compati/ProgressData.h"
#include "data/compati/RuleDef.h"
#include "localserver/Topic.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Missions.h"
#include "localserver/rules/TouchSchedule.h"
#include "platform/runtime/Text.h"
#include "util/StringUtil.h"

namespace yolkmote::server {

namespace {

/// In one report; more is nonsense.
constexpr int32_t TOUCHES_AT_MOST = 100'000;

/// "COUNT,COUNT,...-BONUS-TOTAL-STARTED" with a count for each touch index.
void creditTouches(Call& call, const std::string& report) {
  const auto reward = [&](size_t index) -> int64_t {
    if (!call.master.rule) return 0;
    const auto& rewards = orEmpty(call.master.rule->touchRewards);
    return index < rewards.size() ? rewards[index] : 0;
  };
  const auto times = [](const std::string& text) {
    return std::clamp(runtime::toInt(text), 0, TOUCHES_AT_MOST);
  };
  const auto parts = StringUtil::split(report, '-');
  const auto counts = StringUtil::split(parts.at(0), ',');
  require(counts.size() <= YolkmoteConstants::TOUCH_INDEX_HEAVEN + 1, "too many kinds of touches");
  // A bonus counts further touches of the creature.
  int64_t money = times(parts.at(1)) * reward(0);
  int32_t touches = 0;
  for (size_t i = 0; i < counts.size(); ++i) {
    money += times(counts[i]) * reward(i);
    touches += times(counts[i]);
  }
  UserData& data = call.data();
  const int32_t earned = grantWhatFits(call, ItemParam::KIND_MONEY, money * data.rank);
  // The game has paid itself, but maybe a login has replaced its record since. The answer to a
  // silent one has the money.
  const bool beforeLogin = call.packet.relogin || (parts.size() > 3 && parts[3] == "0");
  if (beforeLogin && call.packet.type != Words::GENERAL_RELOGIN && earned > 0)
    call.tell(Words::RESPONSE_EXTRA_TOUCH, earned);
  data.sendTouchCount = static_cast<int32_t>(int64_t{data.sendTouchCount} + touches);
  call.tell(Words::RESPONSE_EXTRA_TOUCH_COUNT, data.sendTouchCount);
  count(call, Deed::TOUCHED, touches);
  constexpr size_t SHOWER = YolkmoteConstants::TOUCH_INDEX_HEAVEN;
  touchesReported(call, times(counts.at(0)), counts.size() > SHOWER ? times(counts[SHOWER]) : 0);
}

Ptr<TouchEventParam> readTouchEvent(const std::string& report) {
  const auto parts = StringUtil::split(report, ',');
  auto event = std::make_shared<TouchEventParam>();
  event->touchNum = runtime::toInt(parts.at(0));
  event->event = runtime::toInt(parts.at(1));
  event->voice = runtime::toInt(parts.at(2));
  event->paramByte = static_cast<int8_t>(runtime::toInt(parts.at(3)));
  return event;
}

}  // namespace

void touchesTopic(Topic& topic) {
  topic.readExtra(Words::SEND_EXTRA_TOUCH, creditTouches);
  topic.readExtra(Words::SEND_EXTRA_DROP, [](Call& call, const std::string& report) {
    call.data().dropItemEvent = readTouchEvent(report);
  });
  topic.readExtra(Words::SEND_EXTRA_HEAVEN, [](Call& call, const std::string& report) {
    call.data().heavenEvent = readTouchEvent(report);
  });
}

}  // namespace yolkmote::server
