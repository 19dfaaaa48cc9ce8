#include "scene/friend/Following.h"

#include "data/TimeZoneUtil.h"
#include "scene/friend/FriendWords.h"

namespace yolkmote {

namespace {

void file(const Profile& profile, int32_t code) {
  if (code == Words::SUCCESS) {
    profile->followRequestSecs = TimeZoneUtil::getServerTimeSec();
    profile->followState = UserProfileData::FOLLOWSTATE_FOLLOW;
    friends().addFollow(profile);
  } else if (code > 0) {
    profile->followState = UserProfileData::FOLLOWSTATE_FOLLOW_MUTUAL;
    friends().addFriend(profile);
  }
}

/// The title follows the action, the text the outcome.
void tellFollowResult(const std::string& name, int32_t code, bool approves, Later<void()> closed) {
  if (code < 0)
    return tell(uiText("friend.warning." + std::to_string(-code), name), "", std::move(closed));
  tell(uiText(code == Words::SUCCESS ? "friend.message.follow.apply.desc"
                                     : "friend.message.follower.approve.desc",
              name),
       uiText(approves ? "friend.message.follower.approve.title"
                       : "friend.message.follow.apply.title"),
       std::move(closed));
}

Ptr<Packet> removal(const Profile& profile) {
  return PacketUtil::createWithInt(Words::GENERAL_FRIEND_REMOVE_FOLLOW, profile->encodedUid);
}

Screen::Answer forget(const Profile& profile) {
  return always([profile] {
    profile->followState = UserProfileData::FOLLOWSTATE_NONE;
    friends().removeFollow(profile);
    friends().removeFollower(profile);
    friends().removeFriend(profile);
  });
}

}  // namespace

void requestFollow(Screen& screen, const Profile& profile, bool approves,
                   Later<void(int32_t)> filed, Later<void(int32_t)> closed) {
  screen.request(
      PacketUtil::createWithInt(Words::GENERAL_FRIEND_REQUEST_FOLLOW, profile->encodedUid),
      always([profile](const Value& answer) { file(profile, answer.at(0).asInt()); }),
      guard(&screen, [=](const Value& answer) {
        const int32_t code = answer.at(0).asInt();
        filed(code);
        tellFollowResult(profile->playerName, code, approves,
                         always([closed, code] { closed(code); }));
      }));
}

void removeFollow(Screen& screen, const Profile& profile, Later<void()> removed) {
  screen.request(removal(profile), forget(profile), guard(&screen, [removed] { removed(); }));
}

void removeFriend(const Profile& profile, Later<void()> removed) {
  sendUnderOverlay(removal(profile),
                   always([apply = forget(profile), removed](const Value& answer) {
                     apply(answer);
                     removed();
                   }));
}

}  // namespace yolkmote
