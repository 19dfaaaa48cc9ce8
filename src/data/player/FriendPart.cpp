/*
 * Sorts the profiles of other players into three lists, looked up by encodedUid, and decides when
 * those lists are due for another fetch. Adding a player to one list takes him out of the other
 * two, which keeps them disjoint. Each list has a count that follows its size after local changes
 * but can also be set alone. A count that differs from the stored one raises a flag, which take()
 * consumes and combines with a time limit.
 */
#include "data/player/FriendPart.h"

#include "data/FriendSortUtil.h"
#include "data/GameSetting.h"
#include "data/compati/Friends.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "platform/runtime/Clock.h"

namespace yolkmote {

namespace {

// The iterator belongs to the list passed in, so callers can overwrite or erase through it.
// Entries must not be null, since encodedUid is read unchecked.
template <class Profiles>
auto findIn(Profiles& profiles, int32_t encodedUid) {
  return std::ranges::find_if(
      profiles, [&](const auto& profile) { return profile->encodedUid == encodedUid; });
}

}  // namespace

// ---- one list -----------------------------------------------------------------------------

FriendPart::Profile FriendPart::List::find(int32_t encodedUid) const {
  const auto found = findIn(profiles, encodedUid);
  return found == profiles.end() ? nullptr : *found;
}

// A known encodedUid has its profile replaced in place, so it gets no second entry and keeps its
// position.
void FriendPart::List::add(const Profile& profile) {
  const auto found = findIn(profiles, profile->encodedUid);
  if (found == profiles.end()) {
    profiles.push_back(profile);
  } else {
    *found = profile;
  }
  num = static_cast<int32_t>(profiles.size());
}

void FriendPart::List::remove(int32_t encodedUid) {
  const auto found = findIn(profiles, encodedUid);
  // Until the list is fetched, only the server knows how many there are.
  if (found == profiles.end()) return;
  profiles.erase(found);
  num = static_cast<int32_t>(profiles.size());
}

// The count changes only if someone was dropped: with num at 5 and no profiles fetched yet, it
// stays 5.
void FriendPart::List::keepOnly(const Profiles& others) {
  const size_t removed = std::erase_if(profiles, [&](const Profile& profile) {
    return findIn(others, profile->encodedUid) == others.end();
  });
  if (removed > 0) num = static_cast<int32_t>(profiles.size());
}

bool FriendPart::Update::take() {
  const uint32_t now = runtime::getTimer();
  const int32_t limit = GameSetting::getRule().updateFollowerTime;
  // The unsigned subtraction stays right when the 32-bit timer wraps: from 4294967290 to 4 it
  // gives 10. Widening the result keeps a long gap from turning negative. A gap equal to the limit
  // still answers false.
  if (!isRequested && int64_t{now - lastTime} <= limit) return false;
  *this = {false, now};
  return true;
}

// ---- all lists ----------------------------------------------------------------------------

void FriendPart::init(const Ptr<UserData>& data) {
  UserDataPart::init(data);
  // The raised flags make the first take() of each answer true, whatever the time limit says.
  followUpdate_ = followerUpdate_ = {true, 0};
}

void FriendPart::setupList(const Profiles& profiles) {
  for (const Profile& profile : profiles) {
    // Other states have no case: such a profile is added nowhere, and an entry it already has
    // stays.
    switch (profile->followState) {
      case UserProfileData::FOLLOWSTATE_FOLLOW:
        addFollow(profile);
        break;
      case UserProfileData::FOLLOWSTATE_FOLLOWER:
        addFollower(profile);
        break;
      case UserProfileData::FOLLOWSTATE_FOLLOW_MUTUAL:
        addFriend(profile);
        break;
    }
  }
}

void FriendPart::setFollowerList(const Profiles& profiles) {
  setupList(profiles);
  // Friends are followers too, so they are checked against the same list; follows_ is not judged
  // by it.
  followers_.keepOnly(profiles);
  friends_.keepOnly(profiles);
}

void FriendPart::setFollowList(const Profiles& profiles) {
  setupList(profiles);
  follows_.keepOnly(profiles);
  friends_.keepOnly(profiles);
}

void FriendPart::addFollow(const Profile& profile) {
  follows_.add(profile);
  followers_.remove(profile->encodedUid);
  friends_.remove(profile->encodedUid);
}
void FriendPart::addFollower(const Profile& profile) {
  followers_.add(profile);
  follows_.remove(profile->encodedUid);
  friends_.remove(profile->encodedUid);
}
void FriendPart::addFriend(const Profile& profile) {
  friends_.add(profile);
  follows_.remove(profile->encodedUid);
  followers_.remove(profile->encodedUid);
}

void FriendPart::removeFollow(const Profile& profile) {
  follows_.remove(profile->encodedUid);
}
void FriendPart::removeFollower(const Profile& profile) {
  removeFollowerByEncodeUid(profile->encodedUid);
}
void FriendPart::removeFollowerByEncodeUid(int32_t encodedUid) {
  followers_.remove(encodedUid);
}
void FriendPart::removeFriend(const Profile& profile) {
  friends_.remove(profile->encodedUid);
}

FriendPart::Profile FriendPart::stepFrom(const Profile& profile, int32_t step) const {
  const Profiles sorted = FriendSortUtil::processCopyAndSort(
      getFriendList(), true, DataStorage::getLocalData()->getFriendSortType());
  if (sorted.empty()) return nullptr;
  const auto found = findIn(sorted, profile->encodedUid);
  if (found == sorted.end()) return sorted.front();
  // Adding the size first keeps a step of -1 from wrapping below zero in unsigned arithmetic. With
  // three friends, the first one has index 3, and 3 - 1 = 2 gives the last; a step of 1 from the
  // last gives 6 % 3 = 0.
  const size_t index = static_cast<size_t>(found - sorted.begin()) + sorted.size();
  return sorted[(index + step) % sorted.size()];
}

// ---- counts -------------------------------------------------------------------------------

void FriendPart::setNumFollows(int32_t num) {
  // An unchanged count raises no request, so repeated reports of the same number don't cause a
  // fetch each time.
  if (follows_.num == num) return;
  follows_.num = num;
  followUpdate_.isRequested = true;
}
void FriendPart::setNumFollowers(int32_t num) {
  if (followers_.num == num) return;
  followers_.num = num;
  followerUpdate_.isRequested = true;
}
void FriendPart::setNumFriends(int32_t num) {
  if (friends_.num == num) return;
  friends_.num = num;
  followUpdate_.isRequested = followerUpdate_.isRequested = true;
}

int32_t FriendPart::getMaxFriends() const {
  return UserData::DEFAULT_MAX_FRIENDS +
         getFriendsExtensionNum() * GameSetting::getRule().friendsExtensionValue;
}
bool FriendPart::isMaxFriendsExtensible() const {
  return getFriendsExtensionNum() < GameSetting::getRule().maxFriendsExtension;
}

}  // namespace yolkmote
