// The login, and the requests that only tell the server where the player is.
#include "localserver/Topic.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Places.h"
#include "platform/runtime/Clock.h"
#include "platform/runtime/Crypto.h"

namespace yolkmote::server {

namespace {

/// [record, those followed, [time offset], [followers, friends], friendliness]
Value login(Call& call) {
  call.data().locale = call.text();
  // Every player of this server sits at its machine.
  call.data().timeZoneOffset = runtime::zoneOffsetMinutes(runtime::unixMillis()) * MINUTE * 1000;
  const Value::List offset = {static_cast<int32_t>(int64_t{now()} - call.number())};
  const Value::List followersAndFriends = {0, 0};
  return Value::List{call.player.data, Value::List{}, offset, followersAndFriends, Value::List{}};
}

Value emptyList(Call&) {
  return Value::List{};
}

Value printReport(World&, const Form& form) {
  std::printf("client: %s\n", form.field(Words::REQUEST_PARAM_LOG).c_str());
  return nullptr;
}

}  // namespace

void loginTopic(Topic& topic) {
  topic.answer(Topic::LOGIN, login);
  topic.answer(Words::GENERAL_PUSH_TOKEN, emptyList);
  topic.answer(Words::GENERAL_APPSFLYER_UID, emptyList);
  for (const int32_t type :
       {Words::GENERAL_PING, Words::GENERAL_ENTER_HOME, Words::GENERAL_ENTER_SHOP,
        Words::GENERAL_ENTER_FRIEND, Words::GENERAL_ENTER_COOKING, Words::GENERAL_ENTER_COLLECTION,
        Words::GENERAL_ENTER_GACHA, Words::GENERAL_ENTER_MISSION, Words::GENERAL_ENTER_PROFILE,
        Words::GENERAL_ENTER_DECORATION, Words::GENERAL_ENTER_LINKAGE, Words::GENERAL_ENTER_OPTION,
        Words::GENERAL_ENTER_AR, Words::GENERAL_ENTER_RANKING}) {
    topic.answer(type, nothing);
  }
  topic.countdown([](Call& call, int32_t) { clearPlaces(call); });
  topic.servlet("uiid", [](World&, const Form&) -> Value { return runtime::randomUuid(); });
  topic.servlet("report", printReport);
}

}  // namespace yolkmote::server
