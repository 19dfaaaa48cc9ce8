/*
 * Puts a local server through what passes between a player and his friends: requests and the
 * answers that come later, presents, visits and profiles. The tests reach the server in two ways:
 * order() sets up or reads its state from outside, and ask() sends a packet as a player would.
 * Time moves when pass() tells the server a new moment, so a wait of a day costs nothing. What
 * became of a request is seen by asking for the friend list again.
 */
#include "data/compati/Friends.h"

#include <gtest/gtest.h>

#include "data/compati/OwnedData.h"
#include "data/compati/Packet.h"
#include "data/compati/ProgressData.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/compati/ValueLists.h"
#include "support/LocalServer.h"
#include "support/TestFolder.h"

namespace yolkmote {
namespace {

using Words = TuvServletConstants;

class Friends : public testing::Test {
 protected:
  static constexpr int32_t DAY = 24 * 60 * 60;

  // The clock is set before either player is made, so both begin at the moment in millis.
  Friends() {
    pass(0);
    for (const std::string& player : {ann, bob})
      server.order({{"player", player}, {"veteran", ""}});
  }

  // Sends the new moment itself, not the step: pass(10) on a fresh fixture orders
  // 1'700'000'010'000. A negative number turns the clock back.
  void pass(int64_t seconds) { server.order({{"now", std::to_string(millis += seconds * 1000)}}); }
  Ptr<UserData> record(const std::string& player) {
    return server.order({{"player", player}, {"record", "1"}}).as<UserData>();
  }
  int32_t uid(const std::string& player) { return record(player)->encodedUid; }
  // Answers the first element of what the server sends back. A null there is what several tests
  // take for a refusal.
  Value ask(const std::string& player, int32_t type, std::vector<int32_t> numbers = {},
            Value object = {}) {
    const auto packet = std::make_shared<Packet>();
    packet->type = type;
    packet->payloadInt = std::move(numbers);
    packet->payloadObj0 = std::move(object);
    return server.ask(player, packet).at(0);
  }
  int32_t follow(const std::string& player, int32_t other) {
    return ask(player, Words::GENERAL_FRIEND_REQUEST_FOLLOW, {other}).at(0).asInt();
  }
  /// Makes a resident Ann's friend, and answers his public id.
  int32_t befriend(const std::string& index) {
    server.order({{"player", ann}, {"friend", index}});
    // Takes the last key of the map, so the id is the newcomer's for certain only if he is her
    // first friend there. The tests that keep the answer call this before any other friend is
    // made.
    return ask(ann, Words::FRIEND_GET_LIST, {1, 1}).at(4).asIntMap().rbegin()->first;
  }
  /// Ann asks all who are recommended to her.
  void askStrangers() {
    const Value strangers = ask(ann, Words::FRIEND_GET_LIST, {0, 0}).at(0);
    for (const Value& stranger : strangers.asList())
      follow(ann, stranger.as<UserProfileData>()->encodedUid);
  }
  size_t numFriends() { return ask(ann, Words::FRIEND_GET_LIST, {1, 0}).at(3).size(); }

  const std::string ann = std::string(36, 'a'), bob = std::string(36, 'b');
  int64_t millis = 1'700'000'000'000;
  TestFolder folder;
  // Stands last, so that the server is built after the folder that holds its data and goes before
  // it.
  LocalServer server{{.data = folder.place()}};
};

TEST_F(Friends, ALonePlayerMeetsEveryAnswerToARequest) {
  // Counts by code, since it is not laid down which resident gives which answer. Every refusal
  // below has to turn up at least once in the two rounds.
  std::map<int32_t, int32_t> answers;
  const auto askAllRecommended = [&] {
    const Value strangers = ask(ann, Words::FRIEND_GET_LIST, {0, 0}).at(0);
    for (const Value& stranger : strangers.asList())
      ++answers[follow(ann, stranger.as<UserProfileData>()->encodedUid)];
  };
  ask(ann, Words::GENERAL_ENTER_FRIEND);
  askAllRecommended();
  askAllRecommended();
  for (const int32_t refusal :
       {Words::FAIL_OVER_FOLLOWERS, Words::FAIL_OVER_FOLLOWERS_SELF, Words::FAIL_OVER_FRIENDS})
    EXPECT_TRUE(answers.contains(refusal)) << refusal;
  EXPECT_EQ(follow(ann, uid(bob)), Words::FAIL_ALREADY_FOLLOW) << "real players come first";
  for (int32_t round = 0; round < 2; ++round) {
    // Ten seconds and a new visit let the residents' answers come in before the next are asked.
    pass(10);
    ask(ann, Words::GENERAL_ENTER_FRIEND);
    askAllRecommended();
  }
  const Value list = ask(ann, Words::FRIEND_GET_LIST, {1, 0});
  ASSERT_EQ(list.at(3).size(), 10);
  // Ten friends are the most she may have at first, so the one at index 10 is refused until
  // FRIEND_EXTENSION. The same call then succeeds.
  const auto waiting = list.at(1).at(10).as<UserProfileData>();
  EXPECT_EQ(follow(ann, waiting->encodedUid), Words::FAIL_OVER_FRIENDS_SELF);
  ask(ann, Words::FRIEND_EXTENSION);
  EXPECT_EQ(follow(ann, waiting->encodedUid), Words::SUCCESS_MUTUAL);

  // Her own id, a number far beyond 32 bits, and Bob's id with a letter behind it: none of them
  // may find anybody.
  for (const std::string& key :
       {std::to_string(uid(ann)), std::string(15, '9'), std::to_string(uid(bob)) + "x"})
    EXPECT_TRUE(ask(ann, Words::FRIEND_SEARCH, {}, key).isNull()) << key;
}

TEST_F(Friends, AClockThatIsPutBackDelaysNoAnswer) {
  ask(ann, Words::GENERAL_ENTER_FRIEND);
  askStrangers();
  const size_t before = numFriends();
  // Answers held to the old clock would now lie a year ahead, yet ten seconds must be enough.
  pass(-365 * DAY);
  ask(ann, Words::GENERAL_ENTER_FRIEND);
  pass(10);
  ask(ann, Words::GENERAL_ENTER_FRIEND);
  EXPECT_GT(numFriends(), before);
}

TEST_F(Friends, ResidentsAnswerOnceHeHasLeftTheFriendScene) {
  ask(ann, Words::GENERAL_ENTER_FRIEND);
  askStrangers();
  const size_t before = numFriends();
  pass(10);
  ask(ann, Words::GENERAL_PING);
  EXPECT_EQ(numFriends(), before);
  ask(ann, Words::GENERAL_ENTER_HOME);
  EXPECT_GT(numFriends(), before);
}

TEST_F(Friends, TheDaysLimitsOutlastAParting) {
  const int32_t mochi = befriend("0"), cap = 700;
  const auto give = [&](int32_t money) {
    return ask(ann, Words::GENERAL_PRESENT_MONEY_TO_FRIEND, {mochi, money});
  };
  EXPECT_EQ(give(7 * 15).at(2), Value(Value::List{0, 1, 0}));
  EXPECT_EQ(give(7 * 5).at(2), Value(Value::List{1, 1, 0})) << "touches add up over visits";
  // 105 and 35 make 140 of the day's 700, so the 9999 is cut to 560 and not refused.
  EXPECT_EQ(give(9999).at(0).at(0).asInt(), cap - 7 * 20);
  for (int32_t i = 0; i < 3; ++i) ask(ann, Words::GENERAL_PRESENT_TO_FRIEND_AT_YP, {mochi, 1, 0});

  ask(ann, Words::GENERAL_FRIEND_REMOVE_FOLLOW, {mochi});
  EXPECT_TRUE(ask(ann, Words::FRIEND_ENTER_ROOM, {mochi}).isNull());
  // He becomes a friend again on the same day. Tallies kept with the friendship would have gone
  // with it, and the limits would start over.
  befriend("0");
  EXPECT_EQ(give(7).at(0).asInt(), Words::FRIEND_PRESENT_MONEY_WARN_ZERO);
  EXPECT_LT(ask(ann, Words::GENERAL_CHECK_YOLKO_PRESENT, {mochi}).at(0).asInt(), 0);
  const int32_t money = record(ann)->freeMoney;
  EXPECT_ANY_THROW(ask(ann, Words::GENERAL_PRESENT_TO_FRIEND_AT_YP, {mochi, 1, 0}));
  EXPECT_EQ(record(ann)->freeMoney, money);

  pass(DAY);
  // The 3 and the 10 are a day's presents for one friend and for all together, as the next test
  // uses them up.
  EXPECT_EQ(ask(ann, Words::GENERAL_CHECK_YOLKO_PRESENT, {mochi}), Value(Value::List{3, 2, 10}));
  EXPECT_EQ(give(7).at(0).at(0).asInt(), 7);
}

TEST_F(Friends, WhoHasGivenAllOfADaysPresentsLearnsWhenTheNextDayBegins) {
  for (const char* index : {"0", "1", "2", "3"}) befriend(index);
  for (const char* stock : {"0,0,5000", "7,1,10", "7,6,10"})
    server.order({{"player", ann}, {"hold", stock}});
  const Value friends = ask(ann, Words::FRIEND_GET_LIST, {1, 1}).at(4);
  // Four friends could take 12 presents, but a day allows 10, so they get 3, 3, 3 and 1. The last
  // still has room of his own, and his refusal can come from the total alone.
  int32_t left = 10, last = 0;
  for (const auto& [id, friendliness] : friends.asIntMap()) {
    const auto info = ask(ann, Words::GENERAL_FRIEND_DETAIL, {id}).as<FriendInfo>();
    const int32_t wish = info->wantedYolkmotes->front()->id;
    for (int32_t i = 0; i < 3 && left > 0; ++i, --left)
      ask(ann, Words::GENERAL_PRESENT_TO_FRIEND_AT_YP, {id, wish, 0});
    last = id;
  }
  const Value rest = ask(ann, Words::GENERAL_CHECK_YOLKO_PRESENT, {last});
  // Below zero it is a wait. The 17 hangs on the fixture's start at 22:13:20 UTC, and another
  // millis may need another number.
  EXPECT_EQ(rest.at(0).asInt(), -17) << "hours";
  EXPECT_EQ(rest.at(2).asInt(), 0);
}

TEST_F(Friends, AnAnswerIsToldUntilHomeHasShownIt) {
  befriend("0");
  server.order({{"player", ann}, {"visited", "0"}});
  // Enters home at each call. Two calls in a row must both say yes, as a look at home does not use
  // up the news.
  const auto isTold = [&] {
    ask(ann, Words::GENERAL_ENTER_HOME);
    return !ask(ann, Words::HOME_GET_INFO).at(1).isNull();
  };
  EXPECT_TRUE(isTold());
  EXPECT_TRUE(isTold());
  ask(ann, Words::GENERAL_CHECK_CLEARED_MISSION);
  EXPECT_FALSE(isTold());
}

TEST_F(Friends, AProfileIsAsNewAsItsOwner) {
  const int32_t mochi = befriend("0");
  befriend(std::to_string(uid(bob)));
  for (const int32_t comment : {2, 3}) {
    pass(DAY);
    ask(bob, Words::PROFILE_SET_COMMENT, {comment});
    pass(60);
    std::map<int32_t, Ptr<UserProfileData>> friends;
    const Value login = ask(ann, Words::GENERAL_INIT_AT_LOGIN, {0}, "en");
    for (const auto& profile : toRecords<UserProfileData>(login.at(1)))
      friends[profile->encodedUid] = profile;
    EXPECT_EQ(friends.at(uid(bob))->comment, comment);
    // Bob was active 60 seconds ago and a resident counts as active three minutes ago: (now - 180)
    // - (now - 60) = -120.
    EXPECT_EQ(friends.at(mochi)->lastActiveSec - friends.at(uid(bob))->lastActiveSec, 60 - 3 * 60);
  }
}

TEST_F(Friends, AResidentsKitchenAlwaysShowsEveryKindOfSlot) {
  const int32_t mochi = befriend("0");
  for (int32_t visit = 0; visit < 2; ++visit) {
    std::set<int32_t> answers;
    for (int32_t type = 0; type < 4; ++type) {
      for (int32_t again = 0; again < 2; ++again) {
        const Value answer = ask(ann, Words::FRIEND_ASSIST, {mochi, type, 3});
        // An answer that is no list counts as 0, so eight asks must yield exactly the three
        // negative codes and that 0.
        answers.insert(answer.isList() ? answer.at(0).at(0).asInt() : 0);
      }
    }
    EXPECT_EQ(answers, (std::set{-3, -2, -1, 0}));
    pass(DAY);
  }
}

}  // namespace
}  // namespace yolkmote
