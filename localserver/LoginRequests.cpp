// From the login to the first sight of the room.
#include "data/compati/Results.h"
#include "data/compati/TuvServletConstants.h"
#include "localserver/Requests.h"
#include "platform/runtime/Crypto.h"

namespace yolkmote::server {

using Words = TuvServletConstants;

namespace {

// The length is in UTF-16 units, not in bytes of the string, and both limits are themselves
// allowed.
int32_t judgeName(const std::string& name) {
  const int32_t length = runtime::utf16Length(name);
  if (length > Words::PLAYERNAME_LENGTH_MAX) return Words::RESPONSE_SET_PLAYERNAME_OVER;
  if (length < Words::PLAYERNAME_LENGTH_MIN) return Words::RESPONSE_SET_PLAYERNAME_NOT_ENOUGH;
  return Words::RESPONSE_SET_PLAYERNAME_CORRECT;
}

Value login(Call& call) {
  call.data().locale = call.text();
  // The server's clock less the number that was sent: 1000 here and 990 there give an offset of
  // 10.
  const Value::List offset = {now() - call.number()};
  const Value::List followersAndFriends = {0, 0};
  return Value::List{call.player.data, Value::List{}, offset, followersAndFriends, Value::List{}};
}

// Moves the tutorial on to the step that setFirstLoginInfo completes.
Value checkTerms(Call& call) {
  call.data().noticeFlagData->tutorialProgress = NoticeFlagData::PROGRESS_GENDER_AND_NAME;
  return nullptr;
}

Value setFirstLoginInfo(Call& call) {
  const auto info = call.packet.payloadObj0.as<FirstLoginInfo>();
  // Judged again here, because checkName stores nothing. A refused name returns before any field
  // is set, so the player is never half filled in.
  if (judgeName(info->name) != Words::RESPONSE_SET_PLAYERNAME_CORRECT) return nullptr;
  UserData& data = call.data();
  data.playerName = info->name;
  data.gender = info->gender;
  data.area = info->area;
  data.locale = info->locale;
  data.comment = static_cast<int16_t>(info->comment);
  data.avatar = info->avatar;
  data.doneFirstLogin = true;
  data.noticeFlagData->tutorialProgress = NoticeFlagData::PROGRESS_YOLKMOTE_GREETING;
  return Value::List{call.player.data};
}

/// While the opening runs the name is only judged.
Value checkName(Call& call) {
  return Value::List{Value::List{judgeName(call.text())}, call.text()};
}

Value setName(Call& call) {
  const int32_t code = judgeName(call.text());
  // After a refusal the reply holds the name that is still stored, whereas checkName sends back
  // the text it was given.
  if (code == Words::RESPONSE_SET_PLAYERNAME_CORRECT) call.data().playerName = call.text();
  return Value::List{Value::List{code}, call.data().playerName};
}

std::string newTakeoverCode() {
  static constexpr std::string_view LETTERS = "23456789ABCDEFGHJKLMNPQRSTUVWXYZ";
  std::string code;
  for (const uint8_t byte : runtime::randomBytes(Words::TAKEOVER_CODE_LENGTH)) {
    code += LETTERS[byte % LETTERS.size()];
  }
  return code;
}

Value issueTakeoverCode(Call& call) {
  call.player.takeoverCode = newTakeoverCode();
  // The hash covers the code too, so the new code has to be stored first. Asking again replaces
  // both, and the former code no longer finds the player.
  call.player.takeoverPassword = hashPassword(call.player.takeoverCode, call.text());
  return call.player.takeoverCode;
}

Value checkTakeoverCode(Call& call) {
  const std::string& code = call.player.takeoverCode;
  // An empty code means that none has been issued, and is answered with null.
  return code.empty() ? Value() : Value(code);
}

Value emptyList(Call&) {
  return Value::List{};
}

/// The simulated store starts with any key.
Value tellStoreKey(Call&) {
  return Value::List{"simulated"};
}

}  // namespace

void addLoginRequests(RequestTable& table) {
  table[Words::GENERAL_INIT_AT_LOGIN] = login;
  table[Words::GENERAL_RELOGIN] = login;
  table[Words::GENERAL_PING] = nothing;
  table[Words::GENERAL_PUSH_TOKEN] = emptyList;
  table[Words::GENERAL_APPSFLYER_UID] = emptyList;
  table[Words::PACKET_GET_ANDROID_PUBLIC_KEY] = tellStoreKey;
  table[Words::GENERAL_REQUEST_TAKEOVER_CODE] = issueTakeoverCode;
  table[Words::GENERAL_CHECK_TAKEOVER_CODE] = checkTakeoverCode;
  table[Words::GENERAL_ENTER_OPENING] = nothing;  // all areas may be chosen
  table[Words::PACKET_CHECKED_TERMS_OF_SERVICE] = checkTerms;
  // Two requests deal with names: this one only judges, and PROFILE_NAME below stores.
  table[Words::GENERAL_PROFILE_NAME] = checkName;
  table[Words::PACKET_SET_FIRSTLOGIN_INFO] = setFirstLoginInfo;
  table[Words::PROFILE_NAME] = setName;
}

}  // namespace yolkmote::server
