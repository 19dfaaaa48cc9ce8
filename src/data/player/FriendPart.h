#pragma once

#include "data/player/UserDataPart.h"

namespace yolkmote {

/// Other players: those whom the player follows, those who follow him, and friends, who do both.
/// Nobody is in two lists.
class FriendPart : public UserDataPart {
 public:
  using Profile = Ptr<UserProfileData>;
  using Profiles = std::vector<Profile>;

  void init(const Ptr<UserData>& data);

  /// Puts each profile into the list of its followState.
  void setupList(const Profiles& profiles);
  // The server's whole lists: who is missing there leaves that list and the friends.
  void setFollowerList(const Profiles& profiles);
  void setFollowList(const Profiles& profiles);
  void addFollow(const Profile& profile);
  void addFollower(const Profile& profile);
  void addFriend(const Profile& profile);
  void removeFollow(const Profile& profile);
  void removeFollower(const Profile& profile);
  void removeFollowerByEncodeUid(int32_t encodedUid);
  void removeFriend(const Profile& profile);

  const Profiles& getFollowList() const { return follows_.profiles; }
  const Profiles& getFollowerList() const { return followers_.profiles; }
  const Profiles& getFriendList() const { return friends_.profiles; }
  bool existsInFollow(int32_t encodedUid) const { return follows_.find(encodedUid) != nullptr; }
  bool existsInFollower(int32_t encodedUid) const { return followers_.find(encodedUid) != nullptr; }
  bool existsInFriend(int32_t encodedUid) const { return friends_.find(encodedUid) != nullptr; }
  Profile getFriendProfile(int32_t encodedUid) const { return friends_.find(encodedUid); }
  // The friend beside this one in the order that the friend list shows; round at its ends.
  Profile getPrevFriend(const Profile& profile) const { return stepFrom(profile, -1); }
  Profile getNextFriend(const Profile& profile) const { return stepFrom(profile, 1); }

  // Counts as the server tells them. A new one asks for the lists anew.
  void setNumFollows(int32_t num);
  void setNumFollowers(int32_t num);
  void setNumFriends(int32_t num);
  int32_t getNumFollowers() const { return followers_.num; }
  int32_t getNumFriends() const { return friends_.num; }
  void setNumNewFriend(int32_t num) { numNewFriend_ = num; }
  int32_t getNumNewFriend() const { return numNewFriend_; }
  // Whether the list should be fetched now; true only once until the next reason.
  bool isRequestedUpdateFollower() { return followerUpdate_.take(); }
  bool isRequestedUpdateFollow() { return followUpdate_.take(); }

  int32_t getMaxFriends() const;
  bool isMaxFriendsExtensible() const;
  void increaseNumFriendsExtension() { ++data().numFriendsExtension; }
  int32_t getFriendsExtensionNum() const { return data().numFriendsExtension; }

 private:
  struct List {
    Profiles profiles;
    int32_t num = 0;

    Profile find(int32_t encodedUid) const;
    void add(const Profile& profile);
    void remove(int32_t encodedUid);
    void keepOnly(const Profiles& others);
  };
  struct Update {
    bool isRequested = false;
    uint32_t lastTime = 0;  ///< milliseconds since the start of the program

    bool take();
  };

  Profile stepFrom(const Profile& profile, int32_t step) const;

  List follows_, followers_, friends_;
  Update followUpdate_, followerUpdate_;
  int32_t numNewFriend_ = 0;
};

}  // namespace yolkmote
