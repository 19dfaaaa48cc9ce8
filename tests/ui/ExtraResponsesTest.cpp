/*
 * Checks what an extra value, sent along with a server answer, does to the player data, the
 * settings and the dialogs. `bring` sends a ping and lets the fake server answer it with one
 * extra, then a small reader prints the state to compare. An extra is a text such as "touch:30", a
 * list headed by such a name, or a bare record known by its type. The cases of a table share one
 * player and run from top to bottom, so an expected value may rest on the rows above it.
 */
#include "data/compati/Mails.h"
#include "data/compati/OwnedData.h"
#include "data/compati/ProgressData.h"
#include "data/compati/Results.h"
#include "data/device/LocalData.h"
#include "data/player/AbilityPart.h"
#include "data/player/AvatarPart.h"
#include "data/player/DecorationPart.h"
#include "data/player/EventPart.h"
#include "data/player/FeaturePart.h"
#include "data/player/FriendPart.h"
#include "data/player/KitchenwarePart.h"
#include "data/player/LinkagePart.h"
#include "data/player/MissionPart.h"
#include "data/player/StampPart.h"
#include "data/player/UsefulPart.h"
#include "data/player/UtensilPart.h"
#include "data/player/VideoAdPart.h"
#include "net/PacketUtil.h"
#include "ui/MenuTest.h"
#include "ui/dialogs/LocalMessageDialog.h"

namespace yolkmote {
namespace {

using Player = UserDataWrapper;

/// Several values in one line.
template <class... Args>
std::string line(const Args&... args) {
  // The printed list joins its values with commas, so `line(true, 3)` gives "true,3".
  return Value(Value::List{Value(args)...}).print();
}

/// Answers that bring more than was asked for.
class ExtraResponsesTest : public MenuTest {
 protected:
  // The handling of extras has to be set up before the first answer arrives.
  ExtraResponsesTest() { Menu::setupExtraResponse(); }

  void bring(const Value& extra) {
    // An extra travels with an answer, so a request has to be waiting for one; the result itself
    // stays empty.
    HttpConnector::main().sendRequest(PacketUtil::create(TuvServletConstants::GENERAL_PING));
    server.answer({}, Value::List{extra});
  }
};

TEST_F(ExtraResponsesTest, TextsUpdateCountsAndRates) {
  // The money starts at 100 and the notice time at 9; the expected values below build on both.
  play(R"({"freeMoney": 100, "noticeMonthlyPremiumBonusTimeSec": 9})");
  buildStrip();
  struct Case {
    const char* extra;
    std::string (*read)();
    const char* expected;
  };
  // The first number matters here only as zero or more than zero; the second is the number of
  // presents from friends. That one becomes 0 if it is missing, as in "prs:12", or not a number,
  // as in "prs:0,many".
  const auto presents = [] {
    return line(player().existsUnreadInfoOrPresent(), player().getNumFriendPresents());
  };
  // "num_followers:5,2" sets both counts. "num_follows:7,4" changes just the friends, so the
  // followers stay at 5 and the line reads "5,4".
  const auto followers = [] {
    return line(Player::friendPart().getNumFollowers(), Player::friendPart().getNumFriends());
  };
  // `touch` adds and `touch_u` replaces: 100 + 30 = 130, an empty "touch:" leaves 130, and
  // "touch_u:25" makes it 25. The last row, "bannerids:1", must leave that 25 alone.
  const auto money = [] { return line(player().getFreeMoney()); };
  // "monthly:0" sets the finish time and keeps the notice time of 9. "monthly:500" also clears the
  // notice time, and "n_pre:60" then changes the notice time alone.
  const auto pass = [] {
    return line(Player::data()->finishMonthlyPremiumBonusTimeSec,
                Player::data()->noticeMonthlyPremiumBonusTimeSec);
  };
  const auto videos = [] {
    return line(Player::data()->numAcquiredVideoAdReward, Player::videoAdPart().getRestTimeSecs());
  };
  const auto offerwall = [] { return line(player().isEnabledOfferwall()); };
  const Case cases[] = {
      {"prs:12,3", presents, "true,3"},
      {"prs:12", presents, "true,0"},
      {"prs:0,many", presents, "false,0"},
      {"num_followers:5,2", followers, "5,2"},
      {"num_follows:7,4", followers, "5,4"},
      {"interstitialads:a:70,b:30", [] { return line(settings().getInterstitialAdsRate("b")); },
       "30"},
      {"bannerads:a:40", [] { return line(settings().getBannerAdsList().size() == 1); }, "true"},
      {"videoads:a:60", [] { return line(settings().getVideoAdsRate("a")); }, "60"},
      {"priorityvideoads:c,d",
       [] { return line(settings().getPriorityvideoAdsCompanyList().back()); }, "d"},
      {"video_ad_reward:2,90", videos, "2,90"},
      {"touch:30", money, "130"},
      {"touch:", money, "130"},
      {"touch_u:25", money, "25"},
      {"new_friend:1", [] { return line(Player::friendPart().getNumNewFriend()); }, "1"},
      {"present_money:2", [] { return line(player().getNumPresentMoneyFromFriend()); }, "2"},
      {"assist:3", [] { return line(player().getNumAssistFromFriend()); }, "3"},
      {"hideyolko:4", [] { return line(player().hideYolkoId); }, "4"},
      {"offerwall:1", offerwall, "false"},
      {"offerwall:2", offerwall, "true"},
      {"monthly:0", pass, "0,9"},
      {"monthly:500", pass, "500,0"},
      {"n_pre:60", pass, "500,60"},
      {"menu:shop,help", [] { return line(player().getMenuItems()->at(1)); }, "help"},
      {"touch_count:8", [] { return line(player().getSendTouchCount()); }, "8"},
      {"bannerids:1", money, "25"},
  };
  for (const auto& [extra, read, expected] : cases) {
    bring(extra);
    EXPECT_EQ(read(), expected) << extra;
  }
}

TEST_F(ExtraResponsesTest, ListsReplaceRecords) {
  define(R"({"missionMap": {"3": {"id": 3}},
             "yolkmoteMap": {"100": {"id": 100}}})");
  play(R"({"noticeFlagData": {}, "numAcquiredIdentifiedPresentMap": {"1": [2], "2": [2]}})");
  buildStrip();
  struct Case {
    Value extra;
    std::function<std::string()> read;
    const char* expected;
  };
  // Prints key and current value of each mission, then whether 7 is a daily mission and the
  // seconds until the next supply.
  const auto missions = [] {
    std::string result;
    for (const auto& [key, mission] : Player::missionPart().getMissionTable())
      result += line(key, int32_t{mission->currentValue}) + " ";
    return result + line(Player::missionPart().isDailyMission(7),
                         Player::missionPart().getNextDailyMissionSupplySecs());
  };
  const auto list = [](auto... records) { return Value(Value::List{Value(records)...}); };
  // The first `m_mod:` row brings whole missions, the daily keys and the seconds. The second
  // brings pairs of key and value: 7 goes to 5, -1 removes 8, and 9, which the player does not
  // have, is not added; its two nulls keep the daily keys and the 600 seconds. In the avatar row
  // id 2 is both updated and removed, which leaves one avatar. The last two rows carry no name, so
  // the missions must stay as they were.
  const Case cases[] = {
      // Before those that open a dialog, which locks the input too.
      {list("reload_setting:", "5"), [] { return line(Engine::isTouchInputLocked()); }, "false"},
      {list("m_mod:",
            list(record<MissionData>(R"({"key": 7, "id": 3})"),
                 record<MissionData>(R"({"key": 8})")),
            list(7), list(600)),
       missions, "7,0 8,0 true,600"},
      {list("m_mod:", list(list(7, 5), list(8, -1), list(9, 5)), nullptr, nullptr), missions,
       "7,5 true,600"},
      {list("touch_info:", record<TouchInfo>(R"({"bonusRange": [3, 9]})")),
       [] { return line(player().getTouchBonusRange().back()); }, "9"},
      {list("set_item:", Value::IntMap{{4, record<SetItemBuyData>(R"({"count": 2})")}}),
       [] { return line(int32_t{Player::data()->setItemBuyMap.at(4)->count}); }, "2"},
      {list("ability:",
            list(record<UserAbilityData>(R"({"ability": {"type": 256}, "restTimeSecs": 60})"))),
       [] { return line(Player::abilityPart().getAliveAtType(256)); }, "true"},
      {list("feature:", list(14, 15)), [] { return line(Player::data()->features->back()); }, "15"},
      {list("kitchenware:", list(record<KitchenwareData>(R"({"type": 1, "recipeNoteId": 5})"))),
       [] { return line(Player::data()->kitchenwareMap.at(1)->recipeNoteId); }, "5"},
      {list("recipe_note:", list(record<RecipeNoteData>(R"({"id": 10, "visible": true})"))),
       [] { return line(Player::data()->recipeNoteMap.at(10)->visible); }, "true"},
      {list("yolkmote:", list(record<YolkmoteData>(R"({"id": 100, "count": 1, "num": 1})"))),
       [] { return line(player().getRank()); }, "1"},
      {list("avatar:", record<AvatarInfo>(R"({"updateAvatars": [{"id": 1}, {"id": 2}],
                                              "removeAvatarIds": [2]})")),
       [] { return line(Player::data()->avatarMap.size() == 1); }, "true"},
      {list("decoration:", record<DecorationInfo>(R"({"updateDecorations": [{"id": 1}]})")),
       [] { return line(Player::data()->decorationMap.size() == 1); }, "true"},
      {list("stamp:", record<StampInfo>(R"({"updateStamps": [{"id": 1, "num": 3}]})")),
       [] { return line(Player::stampPart().getNumStamp(1)); }, "3"},
      {list("useful:", record<UsefulInfo>(R"({"updateUsefuls": [{"id": 1, "num": 4}]})")),
       [] { return line(Player::data()->usefulMap.at(1)->num); }, "4"},
      {list("utensil:", record<UtensilInfo>(R"({"updateUtensils": [{"id": 1}]})")),
       [] { return line(Player::data()->utensilMap.size() == 1); }, "true"},
      {list("linkage:", list(record<LinkageData>(R"({"id": 6, "code": "c"})"))),
       [] { return Player::linkagePart().getLinkage(6)->code; }, "c"},
      {list("slb:", record<GetItemResult>(R"({"item": {"kind": 1, "num": 5}})")),
       [] { return line(player().isBitFlag(NoticeFlagData::BIT_SNS_LINK_BONUS)); }, "true"},
      {list("event:", list(record<EventData>(R"({"id": 2, "endRestTimeSecs": 50})"))),
       [] { return line(Player::eventPart().getRestTimeSecs(2)); }, "50"},
      {list("id_present:", list(1)),
       [] {
         // The list names the present whose count is cleared: 1 goes from 2 to 0, while 2 keeps
         // its count of 2.
         return line(player().getNumAcquiredIdentifiedPresent(1),
                     player().getNumAcquiredIdentifiedPresent(2));
       },
       "0,2"},
      {list("rgpreward:", 1, list(500), 0),
       [] {
         // The arguments are the ranking, the list of points and the content, in this order, so
         // the final 0 is the content.
         const auto notice = player().popRankingGlobalPointRewardParam();
         return line(notice->rankingId, notice->contentId, notice->points.back());
       },
       "1,0,500"},
      {record<SystemMailData>(R"({"title": "hello"})"),
       [] { return player().popDialogSystemMail()->title; }, "hello"},
      {record<NoticeFlagData>(R"({"tutorialProgress": 7})"),
       [] { return line(player().isCompletedTutorial()); }, "true"},
      {list(5, 5), missions, "7,5 true,600"},
      {5, missions, "7,5 true,600"},
  };
  for (const auto& [extra, read, expected] : cases) {
    bring(extra);
    EXPECT_EQ(read(), expected) << extra.print();
  }
}

TEST_F(ExtraResponsesTest, ABrokenExtraLeavesTheRestOfThePlayerAlone) {
  play(R"({"freeMoney": 100, "features": [14]})");
  buildStrip();
  // A negative amount, a text where a list belongs and a number where a record belongs: none may
  // throw out of `bring` or change the money and features checked below.
  for (const Value& extra : {Value("touch:-5"), Value(Value::List{"feature:", "text"}),
                             Value(Value::List{"touch_info:", 5})})
    bring(extra);
  EXPECT_EQ(player().getFreeMoney(), 100);
  EXPECT_EQ(Player::data()->features->size(), 1u);
}

TEST_F(ExtraResponsesTest, NewMasterDataIsLoadedBehindALock) {
  play("{}");
  buildStrip();
  run(1);
  bring("reload_setting:5");
  // The lock is there at once, before the file has arrived.
  EXPECT_TRUE(Engine::isTouchInputLocked());
  ByteWriter file;
  // The test writes the file in the binary form that the loader reads. It then answers the
  // download which the extra has started, and the version of 5 shows that the new data is
  // installed.
  CompatibleDataIO::writeAny(file, record<GameDef>(R"({"version": 5})"));
  server.http.answer(file.take());
  run(1);
  EXPECT_EQ(GameSetting::def().version, 5);
  EXPECT_FALSE(Engine::isTouchInputLocked());
}

/// A ranking with a reward for 1,000 points.
class RankingExtrasTest : public ExtraResponsesTest {
 protected:
  RankingExtrasTest() {
    // Ranking 1 has one content, at index 0, whose reward has a step at 1,000 points. In the
    // message %3 is the amount, %2 the unit and %1 the title, so 1500 reads "1,500 points in Cup".
    define(R"({
        "rankingMap": {"1": {"id": 1, "title": "Cup", "content": [{"rewardId": 3}]}},
        "rankingRewardMap": {"3": {"pointRewards": [
            {"argi": 1000, "screeningItems": [{"kind": 1, "num": 5}]}]}},
        "dict": {"uitext": {"%ranking.pts": "points", "ranking.get.pts": "%3 %2 in %1",
                            "ranking.get.pts.title": "New %1"}}})");
    play("{}");
    buildBars();
  }
  /// What the notice says; empty without one.
  std::string notice() {
    // A dialog needs time both to appear and to go, so time runs before the look at the scene
    // stack.
    run(1);
    const auto dialog = Engine::getSceneFromStack<LocalMessageDialog>();
    if (!dialog) return "";
    const auto text = [&](const char* name) {
      return std::dynamic_pointer_cast<quorral::TextField>(
                 SpriteExtractor::getChildByNameRecursively(*dialog, name))
          ->text();
    };
    return text("title") + ": " + text("message");
  }
};

TEST_F(RankingExtrasTest, OnlyKnownRankingsTellOfPoints) {
  const Value::List reached = {1000};
  // No notice comes for ranking 9, which the master data lacks, nor for content 1 in the third
  // row, as ranking 1 has just content 0. The amount shown is the one sent, not the step reached:
  // 20 reads "20 points" although the list holds 1,000.
  const std::pair<Value::List, const char*> cases[] = {
      {{"rpadd:", 9, 1500}, ""},
      {{"rpreward:", 9, 1500, reached, 0}, ""},
      {{"rpreward:", 1, 1500, reached, 1}, ""},
      {{"rpadd:", 1, 1500}, "New points: 1,500 points in Cup"},
      {{"rpreward:", 1, 20, reached, 0}, "New points: 20 points in Cup"}};
  for (const auto& [extra, expected] : cases) {
    bring(extra);
    EXPECT_EQ(notice(), expected);
    // The back key is pressed only if a dialog is expected. The second look proves that it is gone
    // and that no other follows, so the next row starts without one.
    if (*expected) Engine::getHardwareBackKeyFunction()();
    EXPECT_EQ(notice(), "");
  }
}

}  // namespace
}  // namespace yolkmote
