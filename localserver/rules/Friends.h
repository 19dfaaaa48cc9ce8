#pragma once

#include "data/compati/Friends.h"
#include "localserver/Call.h"

/// Who follows whom, and how friendly they are. Both are kept once for each pair, and friendliness
/// outlasts the friendship: parting and meeting again earns nothing twice.
namespace yolkmote::server {

/// One player's half of a pair.
struct Side {
  int32_t followsSince = 0;  ///< 0: he doesn't follow
  bool isNews = false;       ///< the other has approved, and he has not seen his list since
  bool isUntold = false;     ///< likewise, and his game has read no list since
  int32_t shownLevel = 0;    ///< up to which he has seen the rewards
  int32_t day = 0;           ///< of what follows
  int32_t moneyGiven = 0, presentsForMoney = 0;
  bool answered = false;
  KEPT(Side, followsSince, isNews, isUntold, shownLevel, day, moneyGiven, presentsForMoney,
       answered)
};
/// With today's counts.
Side& sideOf(Call& call, int32_t otherUid);

/// Friends and requests of a player that are no accounts of this server.
struct Acquaintances {
  int32_t friends = 0, requests = 0;
  KEPT(Acquaintances, friends, requests)
};

inline int32_t uidOf(const Call& call) {
  return call.data().encodedUid;
}

/// A FOLLOWSTATE_ of UserProfileData.
int8_t followState(Call& call, int32_t otherUid);
/// The public ids of all in that state, which is not FOLLOWSTATE_NONE.
std::vector<int32_t> inState(Call& call, int8_t state);
inline int32_t countOf(Call& call, int8_t state) {
  return static_cast<int32_t>(inState(call, state).size());
}
inline std::vector<int32_t> friendsOf(Call& call) {
  return inState(call, UserProfileData::FOLLOWSTATE_FOLLOW_MUTUAL);
}
/// Null for anybody but a friend.
Call* findFriend(Call& call, int32_t otherUid);
/// With the follow state as `call` sees it; null when there is nobody.
Ptr<UserProfileData> profileFor(Call& call, int32_t otherUid);

/// Asks, or approves. Answers a code of GENERAL_FRIEND_REQUEST_FOLLOW.
int32_t follow(Call& call, Call& other);
/// Ends both directions.
void unfollow(Call& call, int32_t otherUid);

Ptr<FriendlyData> friendliness(Call& call, int32_t otherUid);
/// Stops at the last heart. Each level passed mails its rewards to both.
void addFriendliness(Call& call, Call& other, int32_t amount);
/// The level last shown to him; from now on the present one counts as shown.
int32_t takeShownLevel(Call& call, int32_t otherUid);

}  // namespace yolkmote::server
