// The first login: terms and form.
#include "data/compati/Results.h"
#include "localserver/Topic.h"
#include "localserver/rules/Names.h"
#include "localserver/rules/Progress.h"

namespace yolkmote::server {

namespace {

Value checkTerms(Call& call) {
  advanceTutorial(call, NoticeFlagData::PROGRESS_GENDER_AND_NAME);
  return nullptr;
}

/// While the opening runs the name is only judged.
Value checkName(Call& call) {
  return Value::List{Value::List{judgeName(call.text())}, call.text()};
}

Value setFirstLoginInfo(Call& call) {
  const auto info = call.packet.payloadObj0.as<FirstLoginInfo>();
  if (judgeName(info->name) != Words::RESPONSE_SET_PLAYERNAME_CORRECT) return nullptr;
  UserData& data = call.data();
  data.playerName = info->name;
  data.gender = info->gender;
  data.area = info->area;
  data.locale = info->locale;
  data.comment = static_cast<int16_t>(info->comment);
  data.avatar = info->avatar;
  data.doneFirstLogin = true;
  advanceTutorial(call, NoticeFlagData::PROGRESS_YOLKMOTE_GREETING);
  return Value::List{call.player.data};
}

}  // namespace

void openingTopic(Topic& topic) {
  topic.answer(Words::GENERAL_ENTER_OPENING, nothing);  // all areas may be chosen
  topic.answer(Words::PACKET_CHECKED_TERMS_OF_SERVICE, checkTerms);
  topic.answer(Words::GENERAL_PROFILE_NAME, checkName);
  topic.answer(Words::PACKET_SET_FIRSTLOGIN_INFO, setFirstLoginInfo);
}

}  // namespace yolkmote::server
