/*
 * Checks the player's data through UserDataWrapper: the record of the login and the parts that
 * hold events, abilities, missions, videos and decorations. A test installs master data with
 * define() where it needs definitions or texts, calls login() where it needs a record, then
 * changes a part and reads the answers back. The parts are reached through static accessors, so
 * what one call stores is there for the next. Time moves only by pass(), which makes each
 * remaining time an exact number.
 */
#include "data/PlayerTest.h"
#include "data/compati/ItemDefs.h"
#include "data/compati/Mails.h"
#include "data/compati/OwnedData.h"
#include "data/compati/ProgressData.h"
#include "data/compati/ValueLists.h"
#include "data/device/LocalData.h"
#include "data/player/AbilityPart.h"
#include "data/player/DecorationPart.h"
#include "data/player/EventPart.h"
#include "data/player/FeaturePart.h"
#include "data/player/LinkagePart.h"
#include "data/player/MissionPart.h"
#include "data/player/VideoAdPart.h"
#include "data/player/WantedPart.h"
#include "engine/Engine.h"

namespace yolkmote {
namespace {

using testing::ElementsAre;
using testing::Optional;

class PlayerModelTest : public PlayerTest {
 protected:
  // Hands over the whole list at once. It replaces the events that were there, so an empty list
  // ends them all.
  static void updateEvents(const std::vector<std::string>& events) {
    std::vector<Ptr<EventData>> records;
    for (const std::string& event : events) records.push_back(record<EventData>(event));
    UserDataWrapper::eventPart().update(records);
  }
};

// ---- the record ---------------------------------------------------------------------------

TEST_F(PlayerModelTest, AnswersBeforeTheLogin) {
  // Without a record some questions have a fixed answer, while money and the decoration map have
  // none and throw.
  EXPECT_FALSE(UserDataWrapper::isInitialized());
  EXPECT_EQ(player().getUid(), -1);
  EXPECT_EQ(player().getFriendKey(), "---");
  EXPECT_EQ(player().getTimeZoneTimeInMillis(), 0);
  EXPECT_FALSE(player().isCanStartNoticeFlag(1));
  EXPECT_TRUE(UserDataWrapper::eventPart().inTerm(0, true));
  EXPECT_THROW(player().getMoney(), std::logic_error);
  EXPECT_THROW(UserDataWrapper::decorationPart().getDecorationMap(), std::logic_error);
}

TEST_F(PlayerModelTest, ALoginReplacesTheRecordAndKeepsWhatRuns) {
  // The encoded uid 42 is padded with zeros to five digits. The comment -2 is compared as an
  // unsigned 16-bit number: 65536 - 2 = 65534.
  login(R"({"uid": 7, "encodedUid": 42, "locale": "en", "comment": -2,
            "yolkmoteMap": {"1": {"id": 1, "count": 1}, "2": {"id": 2}}})");
  EXPECT_EQ(Engine::getLocale(), "en");
  EXPECT_EQ(player().getFriendKey(), "00042");
  EXPECT_EQ(player().getRank(), 1);
  EXPECT_TRUE(player().isCurrentComment(65534));
  UserDataWrapper::missionPart().updateMission(record<MissionData>(R"({"key": 1})"));
  updateEvents({R"({"id": 3})"});
  player().setNumFriendPresents(5);
  player().setHomeScrollPosition(UserDataWrapper::HOME_LEFT);
  player().pushDialogSystemMail(std::make_shared<SystemMailData>());
  player().updateFriendlyData(record<FriendlyData>(R"({"encodedUid": 9, "friendly": 4})"));

  // For the same uid the missions, events and friend presents stay, while the scroll position, the
  // waiting mail and the friendly value start afresh. Another uid, below, inherits none of them.
  login(R"({"uid": 7, "locale": "../../etc"})");
  EXPECT_EQ(Engine::getLocale(), "en") << "an unknown language changes nothing";
  EXPECT_TRUE(UserDataWrapper::missionPart().getMissionData(1));
  EXPECT_TRUE(UserDataWrapper::eventPart().inTerm(3, false));
  EXPECT_EQ(player().getNumFriendPresents(), 5);
  EXPECT_TRUE(player().lastHomeScrollPositionIsRight());
  EXPECT_EQ(player().popDialogSystemMail(), nullptr);
  EXPECT_EQ(player().getFriendly(9), 0);
  login(R"({"uid": 8, "locale": "ja"})");
  EXPECT_FALSE(UserDataWrapper::missionPart().getMissionData(1));
  EXPECT_FALSE(UserDataWrapper::eventPart().inTerm(3, false));
  EXPECT_EQ(player().getNumFriendPresents(), 0);
}

TEST_F(PlayerModelTest, NoticesAndTutorial) {
  auto& data = login(R"({"noticeFlagData": {"tutorialProgress": 2, "bitFlags": 4}})");
  EXPECT_THROW(player().isDoneNoticeFlag(0), std::runtime_error) << "the states are missing";
  // Each notice has one byte with a number in either half. 0x21 holds 2 and 1 and can start, 0x12
  // holds 1 and 2 and is done, 0 is neither. Notice 3 lies past the three bytes and answers no to
  // both.
  data.noticeFlagData->noticeFlags = Bytes{0x21, 0x12, 0};
  const std::pair<bool, bool> states[] = {
      {true, false}, {false, true}, {false, false}, {false, false}};
  for (int32_t notice = 0; notice < 4; ++notice) {
    EXPECT_EQ(player().isCanStartNoticeFlag(notice), states[notice].first);
    EXPECT_EQ(player().isDoneNoticeFlag(notice), states[notice].second);
  }
  // The second argument goes to the upper half and the third to the lower, so 3 and 1 give 0x31.
  // Notice 5 lies beyond the three bytes and must still be stored.
  EXPECT_EQ(player().setNoticeFlag(5, 3, 1), 0x31);
  EXPECT_TRUE(player().isCanStartNoticeFlag(5));
  EXPECT_TRUE(player().isFirstYolkmoteTouch());
  EXPECT_FALSE(player().isCompletedTutorial());
  // The flags are masks, not positions: 4 with this bit set is 5, and clearing 4 leaves 1.
  player().setBitFlag(NoticeFlagData::BIT_SNS_LINK_BONUS, true);
  EXPECT_EQ(data.noticeFlagData->bitFlags, 5);
  player().setBitFlag(4, false);
  EXPECT_EQ(data.noticeFlagData->bitFlags, 1);
}

TEST_F(PlayerModelTest, AvatarOrPictureOfANetwork) {
  login(R"({"avatar": 5, "snsInterlockType": -1})");
  // With type -1 the avatar's number decides. Once network 0 is set, the network alone does: 9
  // matches although 5 was stored.
  EXPECT_TRUE(player().isCurrentAvatar(5, -1));
  EXPECT_FALSE(player().isCurrentAvatar(5, 0));
  player().setAvatar(5, 0);
  EXPECT_TRUE(player().isCurrentAvatar(9, 0));
  EXPECT_FALSE(player().isCurrentAvatar(5, -1));
}

TEST_F(PlayerModelTest, TouchEventsComeInTurn) {
  login(R"({"touchInfo": {"params": [{"touchNum": 3}, {"touchNum": 9}]}})");
  EXPECT_EQ(player().getNextTouchEvent()->touchNum, 3);
  EXPECT_EQ(player().getNextTouchEvent()->touchNum, 3);
  // Asking does not use an event up; only this step moves on, and it answers false when no further
  // event follows.
  EXPECT_TRUE(player().updateNextTouchEvent());
  EXPECT_EQ(player().getNextTouchEvent()->touchNum, 9);
  player().updateTouchInfo(record<TouchInfo>(R"({"params": [{"touchNum": 1}]})"));
  EXPECT_EQ(player().getNextTouchEvent()->touchNum, 1);
  EXPECT_FALSE(player().updateNextTouchEvent());
}

TEST_F(PlayerModelTest, NoticesWaitInTheirOrder) {
  for (const int32_t id : {1, 2}) {
    player().pushDialogSystemMail(
        record<SystemMailData>(R"({"kind": )" + std::to_string(id) + "}"));
    player().pushRankingGlobalPointRewardParam(id, 0, {10});
  }
  // The mails come out in the order they went in, but the ranking rewards come out last one first:
  // 2 before 1.
  EXPECT_EQ(player().popDialogSystemMail()->kind, 1);
  EXPECT_EQ(player().popRankingGlobalPointRewardParam()->rankingId, 2);
  EXPECT_EQ(player().popRankingGlobalPointRewardParam()->rankingId, 1);
  EXPECT_FALSE(player().popRankingGlobalPointRewardParam());

  player().updateMailNoticeIconIds(Ints{1, 2});
  player().resetMailNoticeIconIdsUpdatedFlag();
  // No list means no news, and the same list again is no change, so the flag stays down. An empty
  // list differs from {1, 2} and raises it.
  player().updateMailNoticeIconIds(std::nullopt);
  player().updateMailNoticeIconIds(Ints{1, 2});
  EXPECT_FALSE(player().isUpdatedMailNoticeIconIds());
  player().updateMailNoticeIconIds(Ints{});
  EXPECT_TRUE(player().isUpdatedMailNoticeIconIds());
}

// ---- what runs by time --------------------------------------------------------------------

TEST_F(PlayerModelTest, EventsEndOnTheGameClock) {
  const EventPart& events = UserDataWrapper::eventPart();
  updateEvents({R"({"id": 5, "endRestTimeSecs": 10, "endTallyRestTimeSecs": 3})", R"({"id": 6,
      "endRestTimeSecs": 100, "endTallyRestTimeSecs": 100})"});
  struct Step {
    int32_t passed, rest;
    bool counts, runs;
  };
  // The steps add up to 0, 2, 1, 3, 10 and 11 seconds. At 3 the tally time is used up and counting
  // stops; at 10 the rest is 0 but the event still runs, and at 11 it is over. The step of -1 sets
  // the clock back, so the rest grows from 8 to 9.
  for (const Step& step : {Step{0, 10, true, true},
                           {2, 8, true, true},
                           {-1, 9, true, true},
                           {2, 7, false, true},
                           {7, 0, false, true},
                           {1, 0, false, false}}) {
    pass(step.passed);
    // Several scenes may advance the time at the same moment, and the seconds passed must be taken
    // off only once.
    for (int scene = 0; scene < 3; ++scene) UserDataWrapper::eventPart().advanceTime();
    EXPECT_EQ(events.getRestTimeSecs(5), step.rest);
    EXPECT_EQ(events.inTerm(5, true), step.counts);
    EXPECT_EQ(events.inTerm(5, false), step.runs);
  }
  EXPECT_EQ(events.getRestTimeSecs(6), 89);
}

TEST_F(PlayerModelTest, AbilitiesRunOut) {
  login(R"({"userAbilities": [{"ability": {"type": 257}, "restTimeSecs": 10},
                              {"ability": {"type": 6}, "restTimeSecs": 100}]})");
  AbilityPart& abilities = UserDataWrapper::abilityPart();
  EXPECT_TRUE(abilities.existsKind(AbilityParam::KIND_TOUCH));
  EXPECT_FALSE(abilities.advanceTime());
  EXPECT_EQ(abilities.getAlive(5)->restTimeSecs, 100);
  pass(11);
  // The clock alone already hides the first ability, whose 10 seconds are over after 11. The
  // stored rest of the other is still 100 until advanceTime() brings it up to date.
  EXPECT_EQ(abilities.getAlive(0)->restTimeSecs, 100) << "the first is over";
  EXPECT_FALSE(abilities.getAliveAtType(AbilityParam::TYPE_TOUCH));
  EXPECT_TRUE(abilities.getAliveAtType(AbilityParam::TYPE_HIDDEN_PROB));
  EXPECT_TRUE(abilities.advanceTime());
  EXPECT_FALSE(abilities.advanceTime());
  EXPECT_FALSE(abilities.existsKind(AbilityParam::KIND_TOUCH));
  EXPECT_TRUE(abilities.existsKind(AbilityParam::KIND_HIDDEN_PROB));
  // The clock is now 6 seconds after the start. The second ability has 100 - 6 = 94 left, but the
  // first, which would have 4, stays gone.
  pass(-5);
  EXPECT_FALSE(abilities.advanceTime());
  EXPECT_EQ(abilities.getAlive(0)->restTimeSecs, 94);
  abilities.updateAbilities({});
  EXPECT_EQ(abilities.getAlive(0), nullptr);
}

TEST_F(PlayerModelTest, AbsurdNumbersAndNullsFromTheServerDoNoHarm) {
  login(R"({"userAbilities": [{"ability": {"type": 256}, "restTimeSecs": -2147483648}]})");
  // Taking 5 seconds from the smallest 32-bit number leaves the range of int32_t. The result has
  // to count as over, not wrap round to a huge rest.
  const auto event = record<EventData>(R"({"id": 1, "endRestTimeSecs": -2147483648})");
  UserDataWrapper::eventPart().update(toRecords<EventData>(Value::List{nullptr, event}));
  UserDataWrapper::videoAdPart().updateRestTimeSecs(INT32_MAX);
  pass(5);
  UserDataWrapper::eventPart().advanceTime();
  EXPECT_FALSE(UserDataWrapper::eventPart().inTerm(1, false));
  EXPECT_TRUE(UserDataWrapper::abilityPart().advanceTime());
  EXPECT_EQ(UserDataWrapper::videoAdPart().getRestTimeSecs(), INT32_MAX - 5);
}

TEST_F(PlayerModelTest, VideoRewards) {
  define(R"({"rule": {"preLoadingVideoSecs": 30},
             "videoAdReward": {"items": [{"num": 1}, {"num": 1}, {"num": 1}]}})");
  login(R"({"numAcquiredVideoAdReward": 2})");
  VideoAdPart& videos = UserDataWrapper::videoAdPart();
  EXPECT_TRUE(videos.isLast());
  videos.updateNumAcquiredReward(3);
  EXPECT_FALSE(videos.isAcquirable());
  // Loading may begin 30 seconds before the end. After 60 seconds 40 are left, too many; after 71
  // there are 29. After 171 the rest stops at 0 instead of going below.
  videos.updateRestTimeSecs(100);
  const LocalData& settings = *DataStorage::getLocalData();
  EXPECT_FALSE(videos.needsUpdate());
  pass(60);
  EXPECT_EQ(videos.getRestTimeSecs(), 40);
  EXPECT_FALSE(settings.canShowVideo());
  pass(11);
  EXPECT_TRUE(settings.canShowVideo());
  pass(100);
  EXPECT_EQ(videos.getRestTimeSecs(), 0);
  EXPECT_TRUE(videos.needsUpdate());
}

// ---- events, features, missions -----------------------------------------------------------

TEST_F(PlayerModelTest, EventsChangeTheHome) {
  login(R"({"decorationId": 3})");
  const EventPart& events = UserDataWrapper::eventPart();
  EXPECT_EQ(events.getEventBGM(0), "Title_home");
  EXPECT_EQ(events.getEventBGM(1), "Home");
  EXPECT_EQ(events.getSystemMailData(), nullptr);
  // The first event sets nothing, so the answers come from the second. What neither sets, the
  // button image, is an empty text.
  updateEvents({R"({"id": 1})", R"({"id": 2, "background": "snow", "decorationId": 8,
      "chBGM": ["Bells", "Stars"], "url": "http://a", "yolkmoteIds": [4]})"});
  EXPECT_EQ(events.getBackgroundName(), "snow");
  EXPECT_EQ(events.getButtonImageName(), "");
  EXPECT_EQ(events.getEventBGM(1), "Stars");
  EXPECT_EQ(events.getSystemMailData()->type, SystemMailData::TYPE_DIALOG_MESSAGE);
  EXPECT_TRUE(events.existsYolkmoteId(4));
  const DecorationPart& decorations = UserDataWrapper::decorationPart();
  EXPECT_EQ(decorations.getHomeDecorationId(), 8);
  updateEvents({});
  EXPECT_EQ(decorations.getHomeDecorationId(), 3);
}

TEST_F(PlayerModelTest, RankingEventsNameTheirPoints) {
  define(R"({"rule": {"maximumFriendPresentForYPWhileEvent": 2}, "dict": {"uitext": {
      "%ranking.pts": "points", "%ranking.pts.12": "eggs", "ranking.get.pts": "you got"}}})");
  login();
  const EventPart& events = UserDataWrapper::eventPart();
  EXPECT_EQ(events.getRankingPointText(), "points");
  // Only event 2 is both attendable and still counting, so its ranking 12 picks the text "eggs".
  // The other text has no variant for 12 and falls back to the general one.
  updateEvents({R"({"id": 1, "rankingId": 11, "endTallyRestTimeSecs": 9})",
                R"({"id": 2, "rankingId": 12, "endTallyRestTimeSecs": 9, "attendable": true})",
                R"({"id": 3, "rankingId": 13, "attendable": true})"});
  EXPECT_EQ(events.getRankingPointText(), "eggs");
  EXPECT_EQ(events.getRankingPointGetText(), "you got");
  EXPECT_THAT(events.getRankingIds(), ElementsAre(12));
  // The argument false drops the demand for tally time, which lets 13 in; 11 stays out because it
  // is not attendable.
  EXPECT_THAT(events.getRankingIds(false), ElementsAre(12, 13));
  EXPECT_THAT(events.getRankingEventIds(false, false), ElementsAre(1, 2, 3));
  EXPECT_EQ(events.getEventDataByRankingId(13)->id, 3);

  // Presents are counted for each id separately: {1, 2} gives each 1, below the maximum of 2. Then
  // {2} brings the second to 2.
  player().increaseNumFriendPresentForYPWhileEvent({1, 2});
  EXPECT_TRUE(player().isEnabledFriendPresentForYPWhileEvent());
  player().increaseNumFriendPresentForYPWhileEvent({2});
  EXPECT_FALSE(player().isEnabledFriendPresentForYPWhileEvent());
}

TEST_F(PlayerModelTest, Features) {
  define(R"({"feature": {"paramMap": {"3": {"type": 3}, "7": {"type": 7, "value": 4}}}})");
  login(R"({"features": [7]})");
  const FeaturePart& features = UserDataWrapper::featurePart();
  EXPECT_TRUE(features.existsFeature(1)) << "needn't be unlocked";
  EXPECT_FALSE(features.existsFeature(3));
  EXPECT_EQ(features.getValue(7), 4);
  // The new list replaces the old one. Feature 7 is still defined with 4, but the player no longer
  // has it.
  UserDataWrapper::featurePart().updateFeatures({3});
  EXPECT_EQ(features.getValue(7), 0);
}

TEST_F(PlayerModelTest, MissionsFollowTheUpdates) {
  define(R"({"missionMap": {"1": {"id": 1, "eventId": 4}, "2": {"id": 2, "eventId": 4}}})");
  MissionPart& missions = UserDataWrapper::missionPart();
  const auto mission = [](int32_t key, int32_t id) {
    return record<MissionData>(R"({"param": {"goalValue": 3}, "key": )" + std::to_string(key) +
                               R"(, "id": )" + std::to_string(id) + "}");
  };
  const auto pair = [](int32_t key, int32_t value) { return Value(Value::List{key, value}); };
  // A list may mix whole missions, stored under their key, with pairs that set the value of a
  // mission already there or remove it with -1. Pairs for the unknown key 99 are passed over.
  missions.updateMission(Value::List{mission(7, 1), mission(8, 2), pair(7, 2), pair(99, 5)});
  EXPECT_FALSE(missions.isCleared(7));
  missions.updateMission(Value::List{pair(99, -1), pair(7, 3)});
  EXPECT_TRUE(missions.isCleared(7));
  EXPECT_TRUE(missions.isClearedById(1));
  // Missions 7 and 8 belong to the same event 4, which counts once.
  EXPECT_EQ(missions.getNumEventMission(), 1);
  missions.updateMission(Value::List{pair(7, -1)});
  EXPECT_EQ(missions.getMissionData(7), nullptr);
  EXPECT_EQ(missions.getNumEventMission(), 1) << "another of the event still runs";

  // Tomorrow's mission of a definition arrives before today's ends.
  missions.updateMission(Value::List{mission(9, 2), pair(8, -1)});
  // Keys 8 and 9 share definition 2, so removing 8 must not cut the way from id 2 to mission 9.
  EXPECT_EQ(missions.getMissionDataById(2)->key, 9);
  // The master data that define it are still on their way.
  missions.updateMission(Value::List{mission(10, 0), mission(11, 55), mission(12, 0)});
  EXPECT_TRUE(missions.getMissionDataById(55));
  EXPECT_TRUE(missions.getMissionData(12));
  // One that can't be applied ends the list.
  missions.updateMission(Value::List{pair(10, 1), Value::List{10, "?"}, pair(10, 3)});
  // The pair before the broken one stays applied; the 3 after it never arrives.
  EXPECT_EQ(missions.getMissionData(10)->currentValue, 1);

  missions.updateDailyMissionKeyList(Ints{10});
  missions.updateDailyMissionKeyList(std::nullopt);
  EXPECT_TRUE(missions.isDailyMission(10));
}

TEST_F(PlayerModelTest, MissionTexts) {
  define(R"({"yolkmoteMap": {"5": {"id": 5, "name": "Sunny"}}, "dict": {"uitext": {
      "t": "Cook <VALUE_1> <GOAL_VALUE> times, <VALUE_1>", "pan": "in the pan",
      "%mission.defaultTargetDesc.type2": "once"}}})");
  const auto mission =
      record<MissionData>(R"({"param": {"type": 2, "goalValue": 3, "titleKey": "t"}})");
  EXPECT_EQ(mission->title(), "Cook <VALUE_1> 3 times, <VALUE_1>");
  // The kind of the parameter decides where its value is looked up: 5 among the creatures, "pan"
  // among the texts. Only the first gap is filled, and each call makes the title anew.
  mission->param->titleParam = {"YolkmoteTarget", 5};
  EXPECT_EQ(mission->title(), "Cook Sunny 3 times, <VALUE_1>");
  mission->param->titleParam = {"CookingCategory", "pan"};
  EXPECT_EQ(mission->title(), "Cook in the pan 3 times, <VALUE_1>");
  EXPECT_EQ(mission->targetDesc(), "once");
  EXPECT_EQ(mission->nextTitle(), "");
}

TEST_F(PlayerModelTest, WantedCreaturesAndLinkages) {
  login(R"({"wantedYolkmotes": [{"id": 7}, {"id": 0}, {"id": 9}]})");
  const WantedPart& wanted = UserDataWrapper::wantedPart();
  // An id of 0 marks an empty place. Places count from 0, so the empty one is 1; place 3 does not
  // exist and is not called empty.
  EXPECT_THAT(wanted.getAllWantedIds(), ElementsAre(7, 9));
  EXPECT_TRUE(wanted.isEmpty(1));
  EXPECT_FALSE(wanted.isEmpty(3));
  EXPECT_TRUE(wanted.exists(9));

  LinkagePart& linkages = UserDataWrapper::linkagePart();
  EXPECT_TRUE(linkages.isAllNotified());
  linkages.update({record<LinkageData>(R"({"id": 1})")});
  EXPECT_FALSE(linkages.isAllNotified());
  linkages.notify(1);
  EXPECT_TRUE(linkages.isAllNotified());
}

TEST_F(PlayerModelTest, UpdateListsPutThenRemove) {
  login();
  DecorationPart& decorations = UserDataWrapper::decorationPart();
  // Decoration 5 is in both lists and ends up gone because removal comes second.
  decorations.updateDecorations(record<DecorationInfo>(
      R"({"updateDecorations": [{"id": 5, "acquired": true}, {"id": 6, "available": true}],
          "removeDecorationIds": [5]})"));
  decorations.updateDecorations(nullptr);
  EXPECT_EQ(decorations.getDecoration(5), nullptr);
  EXPECT_TRUE(decorations.isAvailable(6));
  EXPECT_FALSE(decorations.hasDecoration(6));
  EXPECT_TRUE(decorations.getAcquiredDecorationMap().empty());
}

}  // namespace
}  // namespace yolkmote
