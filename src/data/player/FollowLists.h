#pragma once

#include "data/compati/Friends.h"
#include "data/compati/ValueLists.h"
#include "data/player/FriendPart.h"
#include "data/player/UserDataWrapper.h"

namespace yolkmote {

/// Two elements of an answer; the server sends null for a list that was not asked for.
inline void takeFollowLists(const Value& followers, const Value& followed) {
  FriendPart& friends = UserDataWrapper::friendPart();
  if (!followers.isNull()) friends.setFollowerList(toRecords<UserProfileData>(followers));
  if (!followed.isNull()) friends.setFollowList(toRecords<UserProfileData>(followed));
}

}  // namespace yolkmote
