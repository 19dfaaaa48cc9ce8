/*
 * Checks who is in the player's lists of followed players, followers and friends, when these lists
 * are due to be fetched again, and how friends are sorted. The lists live in the FriendPart of the
 * logged-in player, which the fixture holds by reference. Friendliness is kept with the player and
 * not in the profile, so the sorting test has to store both.
 */
#include "data/FriendSortUtil.h"
#include "data/PlayerTest.h"
#include "data/compati/Friends.h"
#include "data/compati/ProgressData.h"
#include "data/device/LocalData.h"
#include "data/player/FriendPart.h"

namespace yolkmote {
namespace {

using testing::ElementsAre;

class FriendsTest : public PlayerTest {
 protected:
  FriendsTest() {
    // A list grows old after 60,000 milliseconds, and each extension adds five places. The player
    // logs in with both extensions used.
    define(R"({"rule": {"updateFollowerTime": 60000, "friendsExtensionValue": 5,
                        "maxFriendsExtension": 2}})");
    login(R"({"numFriendsExtension": 2})");
  }

  static Ptr<UserProfileData> profile(int32_t encodedUid, int32_t followState = 0) {
    auto profile = std::make_shared<UserProfileData>();
    profile->encodedUid = encodedUid;
    profile->followState = static_cast<int8_t>(followState);
    return profile;
  }
  /// Those whom the player follows, his followers, his friends.
  std::vector<Ints> lists() const {
    // The order of the result is fixed: followed, followers, friends. The tests compare by
    // position.
    std::vector<Ints> lists;
    for (const auto* list :
         {&friends.getFollowList(), &friends.getFollowerList(), &friends.getFriendList()}) {
      Ints& uids = lists.emplace_back();
      for (const auto& profile : *list) uids.push_back(profile->encodedUid);
    }
    return lists;
  }

  FriendPart& friends = UserDataWrapper::friendPart();
};

TEST_F(FriendsTest, NobodyIsInTwoLists) {
  // The follow state picks the list: 1 is followed, 2 a follower, 3 a friend, and 0 belongs to
  // none.
  friends.setupList({profile(1, 1), profile(2, 1), profile(3, 2), profile(4, 3), profile(5, 0)});
  EXPECT_THAT(lists(), ElementsAre(Ints{1, 2}, Ints{3}, Ints{4}));
  // Player 1 moves from the followed to the end of the friends. Player 2 is followed already and
  // isn't entered twice.
  friends.addFriend(profile(1));
  friends.addFollow(profile(2));
  EXPECT_THAT(lists(), ElementsAre(Ints{2}, Ints{3}, Ints{4, 1}));
  EXPECT_EQ(friends.getNumFriends(), 2);
  EXPECT_TRUE(friends.getFriendProfile(1));

  // The server's list of followers knows neither 3 nor 1 any more.
  friends.setFollowerList({profile(4, 3), profile(6, 2)});
  // A friend follows back, so friend 1, who isn't among the sent followers, is dropped too. Player
  // 2 is merely followed and isn't touched.
  EXPECT_THAT(lists(), ElementsAre(Ints{2}, Ints{6}, Ints{4}));
  EXPECT_FALSE(friends.getFriendProfile(1));
  friends.removeFriend(profile(4));
  EXPECT_EQ(friends.getNumFriends(), 0);
}

TEST_F(FriendsTest, ListsAreFetchedAgainForAReason) {
  EXPECT_TRUE(friends.isRequestedUpdateFollower());
  EXPECT_TRUE(friends.isRequestedUpdateFollow());
  friends.setNumFriends(0);
  pass(30);
  EXPECT_FALSE(friends.isRequestedUpdateFollower());
  // A new number from the server makes the followers due at once, after only 30 seconds, but not
  // the followed.
  friends.setNumFollowers(5);
  EXPECT_TRUE(friends.isRequestedUpdateFollower());
  EXPECT_FALSE(friends.isRequestedUpdateFollow());
  friends.addFollow(profile(8));
  EXPECT_EQ(friends.getNumFollowers(), 5) << "none of them is known yet";
  // Now 61 seconds have passed since the followed were last due, but only 31 since the followers
  // were.
  pass(31);
  EXPECT_TRUE(friends.isRequestedUpdateFollow()) << "it was long ago";
  EXPECT_FALSE(friends.isRequestedUpdateFollower());

  // Ten places plus two extensions of five.
  EXPECT_EQ(friends.getMaxFriends(), 20);
  EXPECT_FALSE(friends.isMaxFriendsExtensible());
}

TEST_F(FriendsTest, SortsByTheChosenKeyThenByTheOthers) {
  // Friendliness, level, name, last activity.
  const std::tuple<int32_t, int32_t, const char*, int32_t> players[] = {
      {5, 1, "b", 30}, {5, 9, "a", 20}, {0, 9, "c", 10}, {5, 9, "a", 5}, {0, 1, "あ", 40}};
  std::vector<Ptr<UserProfileData>> profiles;
  for (const auto& [friendly, level, name, lastActive] : players) {
    // The argument is worked out before the vector grows, so the uids are 0 to 4 and match the
    // rows above.
    auto& added = *profiles.emplace_back(profile(static_cast<int32_t>(profiles.size())));
    added.playerRank = level;
    added.playerName = name;
    added.lastActiveSec = lastActive;
    const auto data = std::make_shared<FriendlyData>();
    data->encodedUid = added.encodedUid;
    data->friendly = friendly;
    player().updateFriendlyData(data);
  }
  const auto sorted = [&](int32_t type, bool descending = true) {
    Ints uids;
    for (const auto& profile : FriendSortUtil::processCopyAndSort(profiles, descending, type))
      uids.push_back(profile->encodedUid);
    return uids;
  };
  // Players 0, 1 and 3 share the friendliness 5. Level 9 puts 1 and 3 ahead of 0, their names are
  // equal, and the smaller activity value puts 3 before 1.
  EXPECT_THAT(sorted(FriendSortUtil::SORTTYPE_FRIENDLY), ElementsAre(3, 1, 0, 2, 4));
  EXPECT_THAT(sorted(FriendSortUtil::SORTTYPE_LEVEL), ElementsAre(3, 1, 2, 0, 4));
  EXPECT_THAT(sorted(FriendSortUtil::SORTTYPE_NAME), ElementsAre(3, 1, 0, 2, 4));
  EXPECT_THAT(sorted(FriendSortUtil::SORTTYPE_LAST_ACTIVE), ElementsAre(3, 2, 1, 0, 4));
  // Turns the whole order round, ties included, while names and activity run upwards in the
  // "descending" one.
  EXPECT_THAT(sorted(FriendSortUtil::SORTTYPE_LEVEL, false), ElementsAre(4, 0, 2, 1, 3));

  // processSort() takes any row that has a profile and sorts in place, whereas
  // processCopyAndSort() leaves its input as it was.
  struct Row {
    Ptr<UserProfileData> profile;
  };
  std::vector<Ptr<Row>> rows = {std::make_shared<Row>(Row{profiles[4]}),
                                std::make_shared<Row>(Row{profiles[3]})};
  FriendSortUtil::processSort(rows, true, FriendSortUtil::SORTTYPE_FRIENDLY);
  EXPECT_EQ(rows.front()->profile, profiles[3]);

  EXPECT_EQ(friends.getNextFriend(profiles[0]), nullptr);
  for (const auto& profile : profiles) friends.addFriend(profile);
  // Neighbours follow the sorted order 3, 1, 0, 2, 4 and not the order of adding. Somebody who is
  // no friend gets the first one.
  EXPECT_EQ(friends.getNextFriend(profiles[1]), profiles[0]);
  EXPECT_EQ(friends.getNextFriend(profiles[4]), profiles[3]) << "round at the end";
  EXPECT_EQ(friends.getPrevFriend(profiles[3]), profiles[4]);
  EXPECT_EQ(friends.getNextFriend(profile(99)), profiles[3]);
  FriendSortUtil::dispose();
}

}  // namespace
}  // namespace yolkmote
