/*
 * Handles one packet for a player: his time is brought up to date, the extras sent along are
 * credited, and the function listed for the packet type gives the answer. All these steps share
 * one Call, which leads to the player's data and gathers what is sent behind the answer.
 */
#include "localserver/Requests.h"

#include <cstdio>

#include "data/TimeZoneUtil.h"
#include "data/compati/ItemParam.h"
#include "data/compati/OwnedData.h"
#include "data/compati/ProgressData.h"
#include "data/compati/RuleDef.h"
#include "data/compati/TuvServletConstants.h"
#include "util/StringUtil.h"

namespace yolkmote::server {

using Words = TuvServletConstants;

namespace {

const RequestTable& table() {
  static const RequestTable requests = [] {
    RequestTable table;
    addLoginRequests(table);
    addHomeRequests(table);
    return table;
  }();
  return requests;
}

/// In one report; more is nonsense.
constexpr int32_t TOUCHES_AT_MOST = 100'000;

/// "COUNT,COUNT,...-BONUS-..." with a count for each touch index.
void creditTouches(Call& call, const std::string& report) {
  const auto reward = [&](size_t index) -> int64_t {
    if (!call.master.rule) return 0;
    const auto& rewards = orEmpty(call.master.rule->touchRewards);
    return index < rewards.size() ? rewards[index] : 0;
  };
  const auto count = [](const std::string& text) {
    return std::clamp(runtime::toInt(text), 0, TOUCHES_AT_MOST);
  };
  const auto parts = StringUtil::split(report, '-');
  const auto counts = StringUtil::split(parts.at(0), ',');
  // With rewards 5 and 10 and rank 2, "3,2-1" earns 1*5 + 3*5 + 2*10 = 40, so 80 is added. A
  // report without a '-' throws here.
  UserData& data = call.data();
  // A bonus counts further touches of the creature.
  int64_t money = count(parts.at(1)) * reward(0);
  for (size_t i = 0; i < counts.size(); ++i) {
    money += count(counts[i]) * reward(i);
    data.sendTouchCount += count(counts[i]);
  }
  // The sum is made in 64 bits and capped before it is narrowed.
  data.freeMoney = static_cast<int32_t>(
      std::min<int64_t>(data.freeMoney + money * data.rank, UserData::MONEY_MAX));
  call.tell(Words::RESPONSE_EXTRA_TOUCH_COUNT, data.sendTouchCount);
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

void readExtras(Call& call) {
  // The login comes before the client knows its player, and tells nothing yet.
  if (call.packet.type == Words::GENERAL_INIT_AT_LOGIN) return;
  // Cleared first, so that an event of an earlier packet isn't taken for one of this packet.
  call.data().dropItemEvent = nullptr;
  call.data().heavenEvent = nullptr;
  for (const std::string& extra : orEmpty(call.packet.payloadExtra)) {
    const size_t colon = extra.find(':');
    if (colon == std::string::npos) throw runtime::DataError("an extra without a key");
    // The colon stays with the key, so "k:5" becomes "k:" and "5". Unknown keys are passed over.
    const std::string key = extra.substr(0, colon + 1), value = extra.substr(colon + 1);
    if (key == Words::SEND_EXTRA_TOUCH) creditTouches(call, value);
    if (key == Words::SEND_EXTRA_DROP) call.data().dropItemEvent = readTouchEvent(value);
    if (key == Words::SEND_EXTRA_HEAVEN) call.data().heavenEvent = readTouchEvent(value);
  }
}

}  // namespace

int32_t Call::number(size_t index) const {
  return orEmpty(packet.payloadInt).at(index);
}

Value answer(Call& call) {
  call.player.passTime(now());
  // Comes before the lookup: the request sees the credited money, and touches count even if its
  // type is unknown.
  readExtras(call);
  const auto request = table().find(call.packet.type);
  if (request != table().end()) return request->second(call);
  std::printf("unknown request 0x%08X\n", static_cast<uint32_t>(call.packet.type));
  return nullptr;
}

Value nothing(Call&) {
  return nullptr;
}

int32_t now() {
  return TimeZoneUtil::epochMillisToOffsetSecs();
}

int32_t draw(int32_t least, int32_t most) {
  // For draw(1, 3), a random 0.5 gives 1.5, cut to 1, and so 2.
  return least + static_cast<int32_t>(runtime::random() * (most - least + 1));
}

}  // namespace yolkmote::server
