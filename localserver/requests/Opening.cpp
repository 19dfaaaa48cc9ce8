// The first login: terms and form.
#include "data/compati/Results.h"
#include "data/compati/RuleDef.h"
#include "localserver/Topic.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Names.h"
#include "localserver/rules/Progress.h"

namespace yolkmote::server {

namespace {

/// What a test has ordered.
struct OpeningOrders {
  std::optional<std::vector<int32_t>> areas;  ///< none: all may be chosen
  bool refusesForm = false;                   ///< the next one
  KEPT(OpeningOrders, areas, refusesForm)
};

Value enter(Call& call) {
  const auto& areas = call.kept<OpeningOrders>().areas;
  return areas ? Value(toList(*areas)) : Value();
}

Value checkTerms(Call& call) {
  advanceTutorial(call, NoticeFlagData::PROGRESS_GENDER_AND_NAME);
  return nullptr;
}

/// While the opening runs the name is only judged.
Value checkName(Call& call) {
  return Value::List{Value::List{judgeName(call.text())}, call.text()};
}

bool isSound(Call& call, const FirstLoginInfo& info) {
  constexpr int32_t LOOKS = 3;
  const auto areas = std::ssize(orEmpty(call.master.rule->yolkmoteTeamIds));
  return judgeName(info.name) == Words::RESPONSE_SET_PLAYERNAME_CORRECT && info.area >= 0 &&
         info.area < areas && info.avatar >= 0 && info.avatar < LOOKS &&
         held(call, ItemParam::KIND_COMMENT, info.comment);
}

Value setFirstLoginInfo(Call& call) {
  UserData& data = call.data();
  if (data.doneFirstLogin) return Value::List{call.player.data};
  const auto info = call.packet.payloadObj0.as<FirstLoginInfo>();
  if (std::exchange(call.kept<OpeningOrders>().refusesForm, false) || !isSound(call, *info))
    return nullptr;
  data.playerName = info->name;
  data.gender = info->gender;
  data.area = info->area;
  data.locale = info->locale;
  data.comment = static_cast<int16_t>(info->comment);
  data.avatar = info->avatar + 1;  // the form counts its choices from 0
  data.doneFirstLogin = true;
  advanceTutorial(call, NoticeFlagData::PROGRESS_YOLKMOTE_GREETING);
  return Value::List{call.player.data};
}

}  // namespace

void openingTopic(Topic& topic) {
  topic.answer(Words::GENERAL_ENTER_OPENING, enter);
  topic.answer(Words::PACKET_CHECKED_TERMS_OF_SERVICE, checkTerms);
  topic.answer(Words::GENERAL_PROFILE_NAME, checkName);
  topic.answer(Words::PACKET_SET_FIRSTLOGIN_INFO, setFirstLoginInfo);
  topic.order("areas", [](Call& call) { call.kept<OpeningOrders>().areas = call.numbers(); });
  topic.order("refuseForm", [](Call& call) { call.kept<OpeningOrders>().refusesForm = true; });
}

}  // namespace yolkmote::server
