// The rules that all topics share, played by plain requests on the sample world.
#include <gmock/gmock.h>

#include <random>
#include <thread>

#include "data/GameSetting.h"
#include "data/compati/CompatibleDataIO.h"
#include "data/compati/GameDef.h"
#include "data/compati/ItemParam.h"
#include "data/compati/KitchenwareDefs.h"
#include "data/compati/Mails.h"
#include "data/compati/OwnedData.h"
#include "data/compati/ProgressData.h"
#include "data/compati/ShopDefs.h"
#include "data/compati/ValueLists.h"
#include "localserver/OnePlayer.h"
#include "platform/runtime/Crypto.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAreArray;

namespace {

class Rules : public OnePlayer {
 protected:
  /// Comes home and hears each talk that is offered there, every other time; answers their notices.
  Ints hearTalks() {
    Ints heard;
    for (int32_t quietHomes = 0; quietHomes < 2;) {
      ask(Words::GENERAL_ENTER_HOME);
      const Bytes flags = *record()->noticeFlagData->noticeFlags;
      Ints talks;
      for (const int32_t notice : {4, 5, 7, 9, 10, 15, 17, 18, 19, 21, 22, 23, 25, 26}) {
        if (flags[notice] == NoticeFlagData::FLAG_SET) talks.push_back(notice);
      }
      if (talks.empty()) {
        ++quietHomes;
        continue;
      }
      EXPECT_EQ(talks.size(), 1) << "two talks at once";
      EXPECT_TRUE(heard.empty() || quietHomes == 1) << "talk behind talk";
      heard.push_back(talks[0]);
      ask(Words::PACKET_DONE_NOTICE_GUIDE, talks);
      quietHomes = 0;
    }
    return heard;
  }
  /// The missions that are rewarded now.
  Ints cleared() {
    Ints ids;
    for (const auto& mission : toRecords<MissionData>(ask(Words::GENERAL_CHECK_CLEARED_MISSION)))
      ids.push_back(mission->id);
    return ids;
  }
  /// Those that wait in his box.
  std::vector<std::string> placeRewards(const std::string& player) {
    std::vector<std::string> titles;
    const Value box = server.ask(player, packet(Words::GENERAL_GET_AVAILABLE_SYSTEM_MAILS));
    for (const auto& mail : toRecords<SystemMailData>(box.at(0))) {
      if (mail->title.find("place") != std::string::npos) titles.push_back(mail->title);
    }
    return titles;
  }
};

TEST_F(Rules, WhatIsUnknownOrRefusedChangesNothing) {
  order({{"veteran", ""}});
  const int32_t money = record()->freeMoney;
  for (const auto& invalid : {packet(Words::DEBUG_LOGOUT), packet(Words::PROFILE_SET_COMMENT, {6}),
                              packet(Words::PROFILE_SET_AVATAR, {6, -1}),
                              packet(Words::PROFILE_SET_AVATAR, {1, 0}, Bytes{1, 2, 3})}) {
    invalid->payloadExtra = {"send_touch:5-0-0-1"};
    EXPECT_THROW(ask(invalid), std::runtime_error) << invalid->type;
  }
  EXPECT_EQ(record()->freeMoney, money);
}

TEST_F(Rules, APacketSentAgainAfterASilentLoginCountsOnce) {
  order({{"veteran", ""}, {"hold", "8,1,5"}});
  const int32_t money = record()->freeMoney;
  const auto again = [&](const Ptr<Packet>& sent) {
    logIn(Words::GENERAL_RELOGIN);
    sent->relogin = true;
    ++sent->sequence;
    ask(sent);
  };
  const auto use = packet(Words::GENERAL_USE_USEFUL, {1});
  ask(use);
  server.start();
  setClock(0);
  EXPECT_THROW(again(use), std::runtime_error);
  EXPECT_EQ(record()->usefulMap.at(1)->num, 4);

  // One that pays nothing is answered again, without its touches.
  const auto ping = packet(Words::GENERAL_PING);
  ping->payloadExtra = {"send_touch:5-0-0-1"};
  ask(ping);
  const int32_t earned = record()->freeMoney - money;
  EXPECT_GT(earned, 0);
  again(ping);
  EXPECT_TRUE(told(Words::RESPONSE_EXTRA_TOUCH).isNull());
  // One that never arrived is played, and the reloaded record is told what it lacks.
  ping->payloadExtra = {"send_touch:5-0-5-1"};
  again(ping);
  EXPECT_EQ(told(Words::RESPONSE_EXTRA_TOUCH), Value(std::to_string(earned)));
  EXPECT_EQ(record()->freeMoney, money + 2 * earned);
}

TEST_F(Rules, AKilledServerHasChangedBothPlayersOrNeither) {
  const std::string other(36, 'o');
  const int32_t otherUid =
      server.order({{"player", other}, {"veteran", ""}, {"record", ""}}).as<UserData>()->encodedUid;
  order({{"veteran", ""}, {"friend", std::to_string(otherUid)}});
  // Each counts a touch for the giver, and leaves the other a present.
  const auto gift = packet(Words::GENERAL_PRESENT_MONEY_TO_FRIEND, {otherUid, 1});
  gift->payloadExtra = {"send_touch:1-0-0-1"};
  const auto presents = [&] {
    const Value box = server.ask(other, packet(Words::GENERAL_GET_AVAILABLE_SYSTEM_MAILS)).at(0);
    return box.at(0).as<SystemMailData>()->item->num;
  };
  for (int32_t round = 0; round < 10; ++round) {
    ask(gift);
    const auto wait = std::chrono::microseconds(std::random_device()() % 50'000);
    std::thread killer([&] {
      std::this_thread::sleep_for(wait);
      server.stop();
    });
    EXPECT_THROW(while (true) ask(gift), std::runtime_error);
    killer.join();
    server.start();
    setClock(0);
    ASSERT_EQ(record()->sendTouchCount, presents());
  }
}

TEST_F(Rules, SubMetalFillsHundredsAndMoneyHasALimit) {
  order({{"hold", "1,0,10"}, {"give", "3,0,60"}, {"give", "3,0,170"}});
  EXPECT_EQ(record()->freeMetal, 12);
  EXPECT_EQ(record()->subMetal, 30);
  order({{"hold", "0,0,999999990"}});
  EXPECT_THROW(order({{"give", "14,0,10"}}), std::runtime_error);
}

TEST_F(Rules, ThingsOpenInTurn) {
  struct Step {
    runtime::HttpForm orders;
    Ints features, talks;
  };
  const Step steps[] = {
      {{{"step", "6"}}, {}, {}},
      {{{"step", "7"}}, {6, 9}, {7, 4}},
      {{{"give", "10,1,1"}}, {0}, {}},
      {{{"rank", "3"}}, {5, 8}, {9, 25}},
      {{{"notice", "2,2"}}, {}, {15}},
      {{{"rank", "4"}, {"give", "10,3,1"}}, {1, 2, 10, 11}, {17, 18, 22, 10}},
      {{{"rank", "5"}, {"event", "none"}}, {12, 13}, {5, 19}},
      {{{"event", "normal"}}, {}, {21, 23}},
      {{{"rank", "6"}, {"give", "10,5,1"}}, {4, 7, 14}, {}},
      {{{"give", "9,2,1"}}, {}, {26}},
  };
  Ints features;
  for (const Step& step : steps) {
    SCOPED_TRACE(step.orders[0].first + "=" + step.orders[0].second);
    order(step.orders);
    ask(Words::GENERAL_PING);
    features.insert(features.end(), step.features.begin(), step.features.end());
    if (!step.features.empty()) {
      EXPECT_THAT(toInts(told(Words::RESPONSE_EXTRA_FEATURE).at(1)),
                  UnorderedElementsAreArray(features));
    }
    EXPECT_THAT(*record()->features, UnorderedElementsAreArray(features));
    EXPECT_EQ(hearTalks(), step.talks);
  }
}

TEST_F(Rules, TheFestivalsKitchenwareComesWhenNoTalkHidesIt) {
  constexpr int32_t STALL = 5, TALK = NoticeFlagData::NOTICE_FIRST_ITEM_INFO;
  const auto hasStall = [&] {
    ask(Words::GENERAL_ENTER_HOME);
    const auto slot = valueAt(record()->kitchenwareMap, KitchenwareDef::TYPE_EVENT);
    return slot && slot->paramMap.contains(STALL) && slot->paramMap.at(STALL)->available;
  };
  order({{"step", "6"}});
  ask(Words::PACKET_FINISHED_TUTORIAL_GUIDE);
  logIn();
  EXPECT_FALSE(hasStall());
  ask(Words::PACKET_DONE_NOTICE_GUIDE, {TALK});
  EXPECT_TRUE(hasStall());
}

TEST_F(Rules, EventsAreToldWhenTheyChange) {
  const auto events = [&] { return toRecords<EventData>(told(Words::RESPONSE_EXTRA_EVENT).at(1)); };
  order({{"step", "6"}});
  logIn();
  EXPECT_THAT(events(), IsEmpty());
  order({{"step", "7"}});
  ask(Words::GENERAL_PING);
  ASSERT_EQ(events().size(), 2) << "the fair is only a mission, which he can't have yet";
  EXPECT_EQ(events()[1]->rankingId, 1);
  EXPECT_FALSE(events()[1]->attendable);
  setClock(6 * DAY);
  ask(Words::GENERAL_PING);
  EXPECT_THAT(events(), IsEmpty());

  order({{"rank", "5"}, {"notice", "21,1"}});
  setClock(7 * DAY);
  ask(Words::GENERAL_PING);
  ASSERT_EQ(events().size(), 3);
  EXPECT_EQ(events()[0]->url, "type#10!scene#mission!");
  EXPECT_EQ(events()[0]->endRestTimeSecs, 13 * DAY / 2000);
  EXPECT_EQ(events()[2]->id, 1801);
  EXPECT_EQ(events()[2]->rankingId, 2);
  EXPECT_TRUE(events()[2]->attendable);
  ask(Words::PACKET_DONE_NOTICE_GUIDE, {21});
  EXPECT_EQ(events().at(0)->url, "type#11!scene#ranking!");
}

TEST_F(Rules, AResultThatWasLeftBehindComesOutAgain) {
  constexpr int32_t BOARD = 0, PAN = 1, FAILURE = 2, FILM = -1, METAL = 3;
  /// Opens and spins; a needle that doesn't stop itself is stopped at that point.
  const auto spin = [&](int32_t type, int32_t point) {
    const int32_t autoStop = ask(Words::COOKING_ROULETTE, {type}).at(1).at(2).asInt();
    ask(Words::COOKING_ROULETTE_START);
    return toInts(ask(Words::COOKING_COMPLETE, {autoStop < 0 ? point : autoStop}));
  };
  order({{"veteran", ""}, {"cooking", "6,-1"}, {"cooking", "2,-518400"}});
  order({{"chance", "offset:0,slip:0"}});
  EXPECT_THAT(spin(BOARD, 97), ElementsAre(FAILURE, FILM));
  EXPECT_THAT(spin(PAN, 0), ElementsAre(FAILURE, 0)) << "the black ring has no retry";
  setClock(6 * DAY);
  for (const char* offset : {"offset:0", "offset:2", "offset:4", "offset:60"}) {
    order({{"chance", offset}});
    EXPECT_THAT(spin(BOARD, 30), ElementsAre(FAILURE, FILM)) << offset;
  }

  setClock(0);
  order({{"cooking", "6,-1"}, {"chance", "offset:0,slip:0"}});
  spin(BOARD, 97);
  ask(Words::COOKING_RETRY_FREE);
  order({{"chance", "offset:0,slip:0"}});
  EXPECT_THAT(spin(BOARD, 90), ElementsAre(1, METAL)) << "a new spin, but no second film";
}

TEST_F(Rules, APlaceIsRewardedHoweverLateThePlayerComesBack) {
  const std::string rival(36, 'r');
  for (const auto& [player, count] : {std::pair{ME, 7}, {rival, 8}}) {
    server.order({{"player", player}, {"veteran", ""}, {"hold", "7,10,9"}});
    server.ask(player, packet(Words::GENERAL_INIT_AT_LOGIN, {0}, "en"));
    server.ask(player, packet(Words::RANKING_DELIVER, {1, 10, count}));
  }
  setClock(14 * DAY);
  EXPECT_THAT(placeRewards(rival), ElementsAre("Your reward for place 8"));
  EXPECT_THAT(toInts(server.ask(rival, packet(Words::RANKING_DELIVER, {1, 10, 1})).at(0)),
              ElementsAre(35, 14, 4935));
  setClock(100 * DAY);
  for (int32_t asked = 0; asked < 2; ++asked)
    EXPECT_THAT(placeRewards(ME), ElementsAre("Your reward for place 9"));
}

/// The game takes those of a list that may have been open since before newer master data.
TEST_F(Rules, ADeliveryOfAllTellsWhatIsLeft) {
  order({{"veteran", ""}, {"hold", "7,10,9"}});
  logIn();
  ask(Words::RANKING_DELIVER_ALL, {1});
  EXPECT_FALSE(told(Words::RESPONSE_EXTRA_YOLKMOTE).isNull());
}

TEST_F(Rules, AClockThatWasAheadEndsNoRound) {
  order({{"veteran", ""}, {"hold", "7,10,9"}});
  logIn();
  const auto deliver = [&] { return toInts(ask(Words::RANKING_DELIVER, {1, 10, 1})).at(0); };
  const int32_t points = deliver();
  setClock(28 * DAY);
  EXPECT_EQ(deliver(), points);
  EXPECT_EQ(placeRewards(ME).size(), 1);
  setClock(DAY);
  EXPECT_EQ(deliver(), 2 * points);
  setClock(14 * DAY);
  EXPECT_EQ(placeRewards(ME).size(), 1);
}

TEST_F(Rules, TheTutorialsEventWaitsForHisTouch) {
  order({{"step", "4"}});
  ask(Words::PACKET_GET_HEAVEN_EVENT_TUTORIAL);
  const auto ping = packet(Words::GENERAL_PING);
  ping->payloadExtra = {"send_touch:1-0-0-1"};
  ask(ping);
  EXPECT_TRUE(told(Words::RESPONSE_EXTRA_TOUCH_INFO).isNull());
  EXPECT_TRUE(record()->touchInfo->params->at(0)->isHeaven());
  // The game asks for another schedule when it has used this one up.
  ask(Words::GENERAL_EXTRA);
  EXPECT_THAT(*told(Words::RESPONSE_EXTRA_TOUCH_INFO).at(1).as<TouchInfo>()->params, IsEmpty());
}

TEST_F(Rules, EachMissionIsRewardedOnceAlsoWhenItEndsUntold) {
  const auto waiting = [&] {
    ask(Words::GENERAL_ENTER_HOME);
    return std::stoi(told(Words::RESPONSE_EXTRA_NUM_PRESENTS).asText());
  };
  order({{"veteran", ""}});
  logIn();
  const int32_t before = waiting();
  order({{"deed", "0,3,2"}});
  EXPECT_THAT(cleared(), ElementsAre(1, 4, 101));
  EXPECT_THAT(cleared(), IsEmpty());
  order({{"deed", "1,5000"}});
  setClock(DAY);
  EXPECT_THAT(cleared(), IsEmpty());
  EXPECT_EQ(waiting(), before + 4);
}

TEST_F(Rules, AClockThatWasAheadStartsNoMissionAnew) {
  order({{"veteran", ""}, {"quietMissions", ""}});
  setClock(DAY);
  order({{"deed", "0,2,1"}, {"deed", "1,200"}});
  EXPECT_THAT(cleared(), ElementsAre(102));
  for (const int64_t day : {30, 1}) {
    setClock(day * DAY);
    order({{"deed", "0,1,1"}, {"deed", "1,200"}});
    EXPECT_THAT(cleared(), ElementsAre(day == 1 ? 101 : 102));
  }
}

TEST_F(Rules, NamesAreJudged) {
  const std::pair<const char*, int32_t> cases[] = {
      {"たまご", 0},    {"ไข่", 0},      {"😀💕", 0},        {"8 wide字字", 0},     {"a", 3},
      {"123456789", 2}, {"a\nb", 1},    {"a\xC2\x85", 1}, {"a@[b", 1},           {"<b>", 1},
      {"%1x", 1},       {"anIdiot", 4}, {"  ", 1},        {"　\u200B\u3164", 1}, {"`|", 1},
      {"🍳🥚", 1}};
  for (const auto& [name, code] : cases) {
    EXPECT_EQ(ask(packet(Words::PROFILE_NAME, {}, name)).at(0).at(0).asInt(), code) << name;
  }
  EXPECT_EQ(record()->playerName, "8 wide字字");
}

TEST_F(Rules, ASecondServerFindsThePortTaken) {
  const std::string port = server.url().substr(server.url().rfind(':') + 1);
  const std::string command =
      "timeout 60 \"$(dirname \"$(readlink /proc/$PPID/exe)\")/localserver\" --port " + port +
      " --data '" + folder.place() + "' 2>&1 | grep -q 'is taken'";
  EXPECT_EQ(std::system(command.c_str()), 0);
}

}  // namespace
