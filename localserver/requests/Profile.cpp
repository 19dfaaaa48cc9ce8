// The player's own page.
#include "data/compati/Constants.h"
#include "localserver/Topic.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Names.h"
#include "localserver/rules/Portrait.h"

namespace yolkmote::server {

namespace {

/// Bytes; it travels with every list that names the player.
constexpr size_t LARGEST_PICTURE = 256 << 10;

/// [log, followers, those followed]
Value openProfile(Call& call) {
  return Value::List{toList(takeUnsentLog(call, call, YolkmoteConstants::MAX_LOGS)), nullptr,
                     nullptr};
}

Value setName(Call& call) {
  const int32_t code = judgeName(call.text());
  if (code == Words::RESPONSE_SET_PLAYERNAME_CORRECT) call.data().playerName = call.text();
  return Value::List{Value::List{code}, call.data().playerName};
}

Value setComment(Call& call) {
  require(held(call, ItemParam::KIND_COMMENT, call.number()), "the comment is not his");
  call.data().comment = static_cast<int16_t>(call.number());
  return nullptr;
}

bool isLinked(const UserData& data, int32_t network) {
  return (network == TuvConstants::SNS_TWITTER && !data.snsTwitterUid.empty()) ||
         (network == TuvConstants::SNS_FACEBOOK && !data.snsFacebookUid.empty());
}

/// A network's picture leaves the avatar as it is: that comes back when the link is dropped.
Value setAvatar(Call& call) {
  UserData& data = call.data();
  const int32_t avatar = call.number(0), network = call.number(1);
  if (network == TuvConstants::SNS_NONE) {
    require(held(call, ItemParam::KIND_AVATAR, avatar), "the avatar is not his");
    data.avatar = avatar;
  } else {
    const Bytes& picture = call.packet.payloadObj0.asBytes();
    require(isLinked(data, network), "the network is not linked");
    require(!picture.empty() && picture.size() <= LARGEST_PICTURE, "no picture of a fit size");
    call.kept<NetworkPictures>().byNetwork[network] = picture;
  }
  data.snsInterlockType = static_cast<int8_t>(network);
  return nullptr;
}

/// NETWORK,ACCOUNT
void orderLink(Call& call) {
  call.data().linkedId(call.number(0)) = std::to_string(call.number(1));
}

}  // namespace

void profileTopic(Topic& topic) {
  topic.answer(Words::PROFILE_INIT, openProfile);
  topic.answer(Words::PROFILE_NAME, setName);
  topic.answer(Words::PROFILE_SET_COMMENT, setComment);
  topic.answer(Words::PROFILE_SET_AVATAR, setAvatar);
  topic.order("linked", orderLink);
}

}  // namespace yolkmote::server
