// Tells the game how much waits for its player.
#include "localserver/Topic.h"
#include "localserver/rules/Mails.h"
#include "platform/runtime/Text.h"

namespace yolkmote::server {

namespace {

using runtime::toText;

/// "unread informations and presents,presents from friends"
std::string boxCounts(Call& call) {
  int32_t waiting = 0, fromFriends = 0;
  for (const auto& mail : box(call)) {
    waiting += mail->type != SystemMailData::TYPE_INFO || !mail->alreadyRead;
    fromFriends += mail->type == SystemMailData::TYPE_PRESENT_TO_FRIEND;
  }
  return toText(waiting) + "," + toText(fromFriends);
}

std::map<std::string, std::string> counts(Call& call) {
  const FriendsDeeds& deeds = call.kept<FriendsDeeds>();
  return {{Words::RESPONSE_EXTRA_NUM_PRESENTS, boxCounts(call)},
          {Words::RESPONSE_EXTRA_ASSIST, std::to_string(deeds.assists.size())},
          {Words::RESPONSE_EXTRA_PRESENT_MONEY, std::to_string(deeds.money.size())}};
}

void tellWhatWaits(Call& call) {
  const int32_t type = call.packet.type;
  const bool showsThem = type == Words::GENERAL_ENTER_HOME || type == Words::HOME_GET_INFO;
  for (const auto& [key, text] : counts(call))
    showsThem ? call.tellText(key, text) : call.tellIfNew(key, text);
}

Value noticeIcons(Call& call) {
  std::set<int32_t> icons;
  for (const auto& mail : box(call)) {
    if (mail->noticeIconId > 0) icons.insert(mail->noticeIconId);
  }
  return Value::List(icons.begin(), icons.end());
}

}  // namespace

void countsTopic(Topic& topic) {
  topic.afterEach(tellWhatWaits);
  topic.fill(Words::HOME_GET_INFO, 4, noticeIcons);
}

}  // namespace yolkmote::server
