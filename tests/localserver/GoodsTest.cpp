// What a player is given, and what he has paid for, reaches him once and whole.
#include <gmock/gmock.h>

#include "data/compati/Friends.h"
#include "data/compati/ItemParam.h"
#include "data/compati/Mails.h"
#include "data/compati/OwnedData.h"
#include "data/compati/ProgressData.h"
#include "data/compati/Results.h"
#include "data/compati/ValueLists.h"
#include "localserver/OnePlayer.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int32_t MONEY = ItemParam::KIND_MONEY, METAL = ItemParam::KIND_FREE_METAL,
                  SUB_METAL = ItemParam::KIND_SUB_METAL;

Ints numbersOf(const Ptr<ItemParam>& item) {
  return {item->kind, item->id, item->num};
}

// Presents wait in the box until they are claimed in bulk, while a bought set is handed over in
// the answer itself. The tests compare both as kind, id and number, in their order, so a present
// from elsewhere would make them fail.
class Goods : public OnePlayer {
 protected:
  Goods() { order({{"veteran", ""}, {"quietMissions", ""}}); }

  // Looking does not empty the box, so sums over presents() grow until GENERAL_GET_PRESENT_BULK is
  // asked.
  std::vector<Ptr<SystemMailData>> box() {
    return toRecords<SystemMailData>(ask(Words::GENERAL_GET_AVAILABLE_SYSTEM_MAILS));
  }
  std::vector<Ints> presents() {
    std::vector<Ints> items;
    for (const auto& mail : box()) items.push_back(numbersOf(mail->item));
    return items;
  }
  std::vector<Ints> buy(const std::string& product) {
    // Each call raises the order number first, so the first receipt carries "1". Lowering orders
    // by one before a call makes the previous receipt again.
    const std::string receipt =
        R"({"orderId": ")" + std::to_string(++orders) + R"(", "productId": ")" + product + "\"}";
    std::vector<Ints> items;
    for (const auto& result :
         toRecords<GetItemResult>(ask(packet(Words::GENERAL_PURCHASE, {}, receipt)).at(1)))
      items.push_back(numbersOf(result->item));
    return items;
  }

  int32_t orders = 0;
};

TEST_F(Goods, WhatIsOwnedAlreadyComesAsSubMetal) {
  order({{"present", "9,3,1"}, {"present", "9,3,1"}, {"present", "10,5,1"}});
  // The second 9,3 meets the first, which is still unclaimed, and turns into 1000. The 10,5 turns
  // into 50 at its first coming, as a veteran has it already.
  EXPECT_THAT(presents(),
              ElementsAre(Ints{9, 3, 1}, Ints{SUB_METAL, 0, 1000}, Ints{SUB_METAL, 0, 50}));
  EXPECT_EQ(ask(Words::GENERAL_GET_PRESENT_BULK).at(1).size(), 3);
  ask(Words::GENERAL_ENTER_HOME);
  EXPECT_EQ(told(Words::RESPONSE_EXTRA_NUM_PRESENTS), Value("0,0"));
  // The first part of the set comes as the same 1000 that a second 9,3 was worth above. Bought
  // again, the set holds nothing new and gives 60 of METAL instead.
  EXPECT_THAT(buy("yolkmote.set.night"),
              ElementsAre(Ints{SUB_METAL, 0, 1000}, Ints{ItemParam::KIND_AVATAR, 6, 1}));
  EXPECT_THAT(buy("yolkmote.set.night"), ElementsAre(Ints{METAL, 0, 60}));
  EXPECT_THAT(presents(), IsEmpty());
}

TEST_F(Goods, WhatIsOneOfAKindIsHeldByWhoeverHasCookedIt) {
  constexpr int32_t KING = 17;
  const auto held = [&] { return record()->yolkmoteMap.at(KING)->num; };
  order({{"rank", "40"}});
  EXPECT_EQ(held(), 1);
  // The order sets the number and does not add to it, so 0 takes the piece away until the login
  // gives it back.
  order({{"hold", "7,17,0"}});  // as an earlier server left it
  ASSERT_EQ(held(), 0);
  logIn();
  EXPECT_EQ(held(), 1);
}

TEST_F(Goods, NewsThatWereReadEndWithTheirMonth) {
  const auto icons = [&] { return toInts(ask(Words::HOME_GET_INFO).at(4)); };
  order({{"welcome", ""}});
  // Fetched once, before the clock moves, so that read() still has the key of a mail that is no
  // longer shown. It needs a mail with the icon it is given.
  const auto news = box();
  const auto read = [&](int32_t icon) {
    const auto mail = std::ranges::find(news, icon, &SystemMailData::noticeIconId);
    return ask(Words::GENERAL_READ_INFORMATION, {(*mail)->uniqueKey});
  };
  read(1);
  EXPECT_THAT(icons(), ElementsAre(1, 2));
  // The mail that was read has gone after 32 days, and the unread one stays. Once read, it goes at
  // once, though a second tap still gets an answer.
  setClock(32 * DAY);
  EXPECT_THAT(icons(), ElementsAre(2));
  for (int32_t taps = 0; taps < 2; ++taps) EXPECT_FALSE(read(2).isNull());
  EXPECT_THAT(icons(), IsEmpty());
}

TEST_F(Goods, AFilmPaysForTheMachineThatOfferedIt) {
  const auto offered = [&] {
    return ask(Words::GACHA_GET_AVAILABLE_DATA_LIST).at(2).at(0).asInt();
  };
  const int32_t machine = offered();
  setClock(DAY);
  // The list is not asked for between the new day and this play, so the film must pay for
  // yesterday's machine.
  EXPECT_EQ(ask(Words::GACHA_PLAY_ENTRY).as<GachaResult>()->userGachaData->id, machine);
  EXPECT_GT(offered(), 0) << "the new day has its own";
  ask(Words::GACHA_PLAY_ENTRY);
  EXPECT_EQ(offered(), 0);
}

TEST_F(Goods, APaidShowerFallsUntilSomethingWasPickedUp) {
  constexpr int32_t MINI_BOMB = 2;
  // In touches, the first number is how often he touched and the ninth what he picked up. The
  // shower is the one he says is falling.
  const auto report = [&](const std::string& touches, const std::string& shower = "") {
    const auto ping = packet(Words::GENERAL_PING);
    ping->payloadExtra = {"send_touch:" + touches + "-0-0-1"};
    if (!shower.empty()) ping->payloadExtra->push_back("send_heaven:" + shower);
    ask(ping);
  };
  /// How many fall at the next touch.
  const auto promised = [&] {
    const auto first = ask(Words::HOME_GET_INFO).at(0).as<TouchInfo>()->params->at(0);
    return first->touchNum == 1 && first->isHeaven() ? first->paramByte : 0;
  };
  // Nine bombs, of which eight are used below. Each adds 30 to what is promised.
  order({{"hold", "8,2,9"}});
  ask(Words::GENERAL_USE_USEFUL, {MINI_BOMB});
  ask(Words::GENERAL_USE_USEFUL, {MINI_BOMB});
  EXPECT_EQ(promised(), 60);
  report("1");
  EXPECT_EQ(promised(), 60);
  report("1", "1,2312,0,60");
  EXPECT_EQ(promised(), 60) << "he left before anything fell";
  // The same shower is reported as before, but now with 7 picked up, and that is what ends it.
  report("1,0,0,0,0,0,0,0,7", "1,2312,0,60");
  EXPECT_EQ(promised(), 0);

  // A new schedule, drawn while it rains, has no second one.
  ask(Words::GENERAL_USE_USEFUL, {MINI_BOMB});
  report("1", "1,2312,0,30");
  const auto next = told(Words::RESPONSE_EXTRA_TOUCH_INFO).at(1).as<TouchInfo>()->params->at(0);
  EXPECT_FALSE(next->isHeaven());
  report("0,0,0,0,0,0,0,0,7");
  EXPECT_EQ(promised(), 0);

  // Another one while it still rains.
  const auto use = packet(Words::GENERAL_USE_USEFUL, {MINI_BOMB});
  // The bomb is used in the very packet that reports a shower of 60. Picking up ends those 60, and
  // the new 30 must outlast them.
  use->payloadExtra = {"send_heaven:1,2312,0,60"};
  ask(use);
  report("0,0,0,0,0,0,0,0,7");
  EXPECT_EQ(promised(), 30);
  for (int32_t bombs = 0; bombs < 4; ++bombs) ask(Words::GENERAL_USE_USEFUL, {MINI_BOMB});
  // 30 and four times 30 make 150, but one shower carries 127 at most, the top of a signed byte.
  // The other 23 follow when that one is picked up.
  EXPECT_EQ(promised(), 127);
  report("1,0,0,0,0,0,0,0,7");
  EXPECT_EQ(promised(), 23);
}

TEST_F(Goods, ThePassBringsEveryDaysMetalHoweverRarelyHeComes) {
  // Counts from the fixture's start, not from the last call, and sums up all that is in the box,
  // whatever its kind.
  const auto metalAt = [&](int64_t day) {
    setClock(day * DAY);
    ask(Words::GENERAL_PING);
    int32_t metal = 0;
    for (const Ints& item : presents()) metal += item[2];
    return metal;
  };
  buy("yolkmote.monthly");
  std::vector<int32_t> sums;
  for (const int64_t day : {0, 0, 1, 20}) sums.push_back(metalAt(day));
  // Nothing is claimed in between, so the sums grow: 3 for each day from 0 on, and 21 days make 63
  // by day 20.
  EXPECT_THAT(sums, ElementsAre(3, 3, 6, 63));
  // A second one makes it longer.
  order({{"pass", "1"}});
  const int32_t end = record()->finishMonthlyPremiumBonusTimeSec;
  ask(Words::GENERAL_GET_PRESENT_BULK);
  // A receipt that comes again changes nothing, but the game has begun the pass anew.
  --orders;
  buy("yolkmote.monthly");
  EXPECT_EQ(told(Words::RESPONSE_EXTRA_MONTHLY_PREMIUM_BONUS), Value(std::to_string(end)));
  // Each pair is a day and the days paid since the last claim, which was on day 20: 21 to 29 are
  // 9, then 6, then 10.
  for (const auto& [day, days] : {std::pair{29, 9}, {35, 6}, {45, 10}}) {
    EXPECT_EQ(metalAt(day), days * 3) << day;
    ask(Words::GENERAL_GET_PRESENT_BULK);
  }
  // Two passes of 30 days cover days 0 to 59. Days 46 to 59 are left, which makes 14 * 3 = 42,
  // however late he comes.
  EXPECT_EQ(metalAt(61), (60 - 46) * 3);
  EXPECT_EQ(told(Words::RESPONSE_EXTRA_MONTHLY_PREMIUM_BONUS), Value());
  EXPECT_EQ(record()->finishMonthlyPremiumBonusTimeSec, 0) << "it ended at " << end;
  ask(Words::GENERAL_GET_PRESENT_BULK);
  EXPECT_EQ(metalAt(70), 0);
}

TEST_F(Goods, AMailComesUntilItWasShownAndItsPresentUntilItIsClaimed) {
  const auto mails = [&] {
    ask(Words::GENERAL_ENTER_HOME);
    std::vector<std::string> titles;
    for (const Value& extra : extras) {
      if (const auto mail = extra.maybe<SystemMailData>()) titles.push_back(mail->title);
    }
    return titles;
  };
  // The check for cleared missions right after home is what marks the mails as shown; mails()
  // alone leaves them to come again.
  const auto read = [&] {
    const auto titles = mails();
    ask(Words::GENERAL_CHECK_CLEARED_MISSION);
    return titles;
  };
  logIn();
  order({{"mail", "message,present"}});
  EXPECT_THAT(mails(), ElementsAre("A letter", "A present"));
  // A talk of the guide took their place, and he went into the kitchen.
  ask(Words::GENERAL_ENTER_COOKING);
  ask(Words::GENERAL_CHECK_CLEARED_MISSION);
  logIn();
  EXPECT_THAT(read(), ElementsAre("A letter", "A present"));
  EXPECT_THAT(read(), IsEmpty());
  logIn();
  EXPECT_THAT(read(), ElementsAre("A present"));
  // Claiming the present is what ends its mail for good. The letter needed no more than to be
  // shown.
  ask(Words::GENERAL_IDENTIFIED_PRESENT, {2});
  logIn();
  EXPECT_THAT(read(), IsEmpty());

  // Two at a login, and whoever declines three times is left alone.
  order({{"mail", "browser,pr,browser"}});
  std::vector<size_t> numbers;
  for (int32_t login = 0; login < 6; ++login) {
    logIn();
    numbers.push_back(read().size());
  }
  // The numbers add up to 9: three mails, three times each.
  EXPECT_THAT(numbers, ElementsAre(3, 2, 2, 1, 1, 0));
}

TEST_F(Goods, AFriendsManyCoinsAreOneMailAndOneNotice) {
  const std::string other(36, 'o');
  server.order({{"player", other}, {"veteran", ""}});
  order({{"friend",
          std::to_string(
              server.order({{"player", other}, {"record", ""}}).as<UserData>()->encodedUid)}});
  const int32_t uid = record()->encodedUid;
  for (const int64_t day : {0, 1}) {
    setClock(day * DAY);
    for (int32_t coins = 0; coins < 20; ++coins)
      server.ask(other, packet(Words::GENERAL_PRESENT_MONEY_TO_FRIEND, {uid, 1}));
  }
  // Twenty coins of one day make one mail, and the next day begins another. The notice spans both
  // days and holds all 40.
  EXPECT_THAT(presents(), ElementsAre(Ints{MONEY, 0, 20}, Ints{MONEY, 0, 20}));
  const auto notices = toRecords<UserPresentMoneyData>(ask(Words::HOME_ASSIST_FROM_FRIEND).at(1));
  ASSERT_EQ(notices.size(), 1);
  EXPECT_EQ(notices[0]->money, 40);
  EXPECT_FALSE(notices[0]->playerName.empty());
}

TEST_F(Goods, ASecretWordIsTakenInAnyCaseAndWidth) {
  const auto verdict = [&](const char* word) {
    return ask(packet(Words::HOME_USE_CODE, {}, word)).at(0).asInt();
  };
  // A space inside the word is not forgiven, but spaces around it are, wide ones too. A lone wide
  // space is no word.
  EXPECT_EQ(verdict("sunny side"), -1);
  EXPECT_EQ(verdict("　ＳｕｎnySide "), 0);
  EXPECT_EQ(verdict("SUNNYSIDE"), -2) << "that was it already";
  EXPECT_EQ(verdict("　"), -1);
}

TEST_F(Goods, AFriendBringsOnlyWhatHasRoom) {
  order({{"friend", "1"}, {"want", "0,1"}, {"want", "1,0"}, {"want", "2,0"}});
  const auto broughtOn = [&](int64_t day) {
    setClock(day * DAY);
    ask(Words::GENERAL_PING);
    const auto brought = std::ranges::count(presents(), Ints{ItemParam::KIND_YOLKMOTE, 1, 1});
    // Claimed each time, so that the next count holds nothing from the day before.
    ask(Words::GENERAL_GET_PRESENT_BULK);
    return brought;
  };
  EXPECT_EQ(broughtOn(1), 1);
  order({{"hold", "7,1," + std::to_string(YolkmoteData::YOLKMOTE_MAX)}});
  EXPECT_EQ(broughtOn(2), 0);
}

TEST_F(Goods, AClockThatIsPutBackKeepsNobodyWaiting) {
  constexpr int32_t BOARD = 0;
  order({{"cooking", "6,60"}});
  ask(Words::HOME_VIDEO_AD_REWARD);
  setClock(-365 * DAY);
  ask(Words::HOME_GET_INFO);
  // The wait may be a whole day at most, 86400 seconds, and not a year and a day.
  EXPECT_EQ(told(Words::RESPONSE_EXTRA_VIDEO_AD_REWARD), Value("1,86400"));
  EXPECT_EQ(record()->kitchenwareMap.at(BOARD)->restTimeSecs, 60);
  // The cooking had 60 seconds left at the jump, so 61 seconds on the new clock end it.
  setClock(-365 * DAY + 61'000);
  EXPECT_LT(record()->kitchenwareMap.at(BOARD)->restTimeSecs, 0);

  // A daily pack ends when its days are paid.
  buy("yolkmote.monthly");
  // The pass was bought at day -365, and the clock falls back another year while it runs.
  setClock(-730 * DAY);
  ask(Words::GENERAL_PING);
  const int32_t end = record()->finishMonthlyPremiumBonusTimeSec;
  EXPECT_EQ(told(Words::RESPONSE_EXTRA_MONTHLY_PREMIUM_BONUS), Value(std::to_string(end)));
  const auto takeMetal = [&] {
    int32_t metal = 0;
    for (const Ints& item : presents()) metal += item[2];
    ask(Words::GENERAL_GET_PRESENT_BULK);
    return metal;
  };
  const int32_t first = takeMetal();
  setClock(-699 * DAY);
  ask(Words::GENERAL_PING);
  EXPECT_EQ(record()->finishMonthlyPremiumBonusTimeSec, 0);
  // Day -699 is 31 days after the second jump. By then just the 30 days that were paid have come,
  // 90 in all, with none lost or doubled.
  EXPECT_EQ(first + takeMetal(), 30 * 3);
}

}  // namespace
