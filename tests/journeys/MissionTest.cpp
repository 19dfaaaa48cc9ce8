/*
 * Plays through the mission board and its reward pages: deeds ordered on the server move the
 * missions, the tabs and their talks depend on rank, and rewards come up at home. AtTheBoard opens
 * the board and reads single cells for both the test on two phones and the others. Most checks
 * compare the shown numbers with the deeds ordered before. Time jumps, lost answers, killed games
 * and slow replies then test that nothing appears twice or gets lost.
 */
#include "data/GameSetting.h"
#include "data/compati/TuvServletConstants.h"
#include "data/player/MissionPart.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "journeys/Journey.h"
#include "journeys/harness/Sight.h"
#include "net/PacketUtil.h"
#include "scene/home/HomeScene.h"
#include "scene/mission/MissionDetailDialog.h"
#include "scene/mission/MissionRewardDialog.h"
#include "scene/mission/MissionScene.h"

using namespace yolkmote;
using Words = TuvServletConstants;

namespace {

constexpr int32_t COOKED = 0, TOUCHED = 1;
// The paths include the group, because other screens have buttons called btn_tab0 as well.
const std::string DAILY = "tabGroup.btn_tab0", NORMAL = "tabGroup.btn_tab1",
                  EVENT = "tabGroup.btn_tab2";

// A template, so that the same helpers serve a base with a device parameter and one without. The
// base depends on the parameter, so its members are only found through this->, and arriveAt needs
// the word template too.
template <class Base>
class AtTheBoard : public Base {
 protected:
  void openMissions() {
    this->tap("challengeButton");
    this->template arriveAt<MissionScene>();
    this->settle();
  }
  std::string cell(int32_t index, const std::string& name) {
    return this->textOf(this->see(this->row("list", index), name));
  }
};

using MissionBoard = AtTheBoard<Journeys>;
ON_BOTH_PHONES(MissionBoard);
using Mission = AtTheBoard<Journey>;

TEST_P(MissionBoard, DeedsMoveMissionsAndEachRewardIsShownOnce) {
  startAtHome();
  order({{"deed", {COOKED, 3, 2}}, {"deed", {TOUCHED, 80}}});
  openMissions();
  look("event");
  tap(DAILY);
  EXPECT_EQ(textOf("achieve"), "1");
  EXPECT_EQ(cell(1, "num"), "80");
  look("daily");
  tap(NORMAL);
  EXPECT_EQ(textOf("achieve"), "2");
  // The second carries on where the first ended; the third is still hidden.
  EXPECT_EQ(cell(1, "num"), "3");
  EXPECT_FALSE(shows(row("list", 2), "detailButton"));
  look("normal");
  tap(row("list", 0), "detailButton");
  see("complete");
  look("detail");
  goBack();
  leave<MissionDetailDialog>();

  tap("%mission.column.achieved");
  // The two numbers are joined to check the order in one go: 01 before 04. A second tap on the
  // same column turns it round, which gives 0401.
  EXPECT_EQ(cell(0, "number") + cell(1, "number"), "0104");
  tap("%mission.column.achieved");
  EXPECT_EQ(cell(0, "number") + cell(1, "number"), "0401");
  tap("%mission.column.open");
  EXPECT_EQ(cell(0, "number"), "02");
  tap(EVENT);
  tap("%mission.column.achieved");
  see("empty");
  look("empty");

  goBack();
  arriveAt<MissionRewardDialog>();
  for (const char* page : {"first", "second", "third"}) {
    look(std::string("reward-") + page);
    tap("closeButton");
  }
  leave<MissionRewardDialog>();
  settle();

  restartAtHome();
  // Opening the board straight after the restart also shows that no reward page is in the way
  // again.
  openMissions();
  tap(NORMAL);
  EXPECT_EQ(textOf("achieve"), "2");
}

TEST_F(Mission, NewDaysAndRoundsBringNewOnes) {
  startAtHome({{"deed", {TOUCHED, 80}}, {"deed", {COOKED, 1, 13}}});
  openMissions();
  EXPECT_EQ(cell(0, "num"), "1");
  tap(DAILY);
  EXPECT_EQ(cell(0, "time"), "あと16時間");
  passTime(hours(1));
  read("あと15時間");

  // The answer that tells of the new ones is lost with the session.
  passTime(days(7));
  // Asks in the game's place, so the answer with the new missions never reaches the game. With the
  // sessions closed, it has to get them anew when the board opens.
  ask("phone", PacketUtil::create(Words::GENERAL_PING));
  closeSessions();
  goBack();
  openMissions();
  EXPECT_EQ(cell(0, "num"), "0");
  tap(DAILY);
  EXPECT_EQ(cell(1, "num"), "0");
  std::set<int32_t> ids;
  for (const auto& [key, mission] : UserDataWrapper::missionPart().getMissionTable())
    EXPECT_TRUE(ids.insert(mission->id).second) << mission->id << " is there twice";
}

TEST_F(Mission, TabsComeWithTheirTalks) {
  const auto hearTalk = [&](const std::string& id, const std::string& picture) {
    arriveAt<MissionScene>();
    read(GameSetting::def().dict->guide.at("guideTalk." + id + ".1"));
    run(2);
    // The back key must not end the talk: the glimpse right after it still expects the picture,
    // and only the taps below lead to the end.
    pressBack();
    glimpse(picture);
    until("the talk has ended", [&] {
      tapAt(320, 600);
      return !Engine::getGuideTalkPanel();
    });
  };
  startAtTitle({{"step", 7},
                {"rank", 3},
                {"quietCampaigns"},
                {"notices", 2},
                {"notice", {9, 0}},
                {"notice", {10, 0}}});
  logIn();
  tap("challengeButton");
  hearTalk("1009", "talk-one-tab");
  EXPECT_FALSE(shows("tabGroup"));

  // Behind one talk he has home to himself.
  order({{"rank", 4}});
  goBack();
  tap("challengeButton");
  arriveAt<MissionScene>();
  goBack();
  tap("challengeButton");
  hearTalk("1010", "talk-two-tabs");
  EXPECT_FALSE(shows(EVENT));
  look("two-tabs");
}

TEST_F(Mission, NoRewardIsLostBetweenTwoPages) {
  const auto waiting = [&] {
    const Value reply = ask("phone", PacketUtil::create(Words::HOME_GET_INFO));
    // The number of waiting presents is in an extra such as "prs:12", whose first four characters
    // are cut off to give 12. Without such an extra, the result is -1.
    for (const Value& extra : reply.at(1).asList()) {
      if (extra.toText().starts_with("prs:")) return std::stoi(extra.asText().substr(4));
    }
    return -1;
  };
  startAtHome();
  const int32_t before = waiting();
  order({{"deed", {COOKED, 3}}});
  restartAtHome();
  tap("closeButton");
  read("きょうのミッション 1");
  // The second page is on the screen but not closed yet, so the game dies between the two rewards.
  kill();
  restartAtHome();
  settle();
  EXPECT_FALSE(opened<MissionRewardDialog>());
  // Both rewards must have arrived as presents, the unclosed one included: 3 before means 5 now.
  EXPECT_EQ(waiting(), before + 2);
}

TEST_F(Mission, TheFirstRewardHasATalkThatLeadsHome) {
  startAtHome({{"notice", {8, 1}}, {"deed", {COOKED, 3}}});
  arriveAt<MissionRewardDialog>();
  read("ミッションのごほうびだ！");
  pressBack();
  glimpse("talk-reward");
  // The place is noted while the button is there, as the last tap needs it when the page may
  // already be going.
  const quorral::Point button =
      sight::middleOf(*opened<MissionRewardDialog>()->part("closeButton"));
  // Slows the replies, so that the page has to go at once and can't wait for the server. The delay
  // is lifted again before the rest is checked.
  http.delay = 2;
  until("the talk has ended", [&] {
    tapAt(320, 600);
    return !Engine::getGuideTalkPanel();
  });
  tapAt(button.x, button.y);
  run(0.5);
  EXPECT_FALSE(shows("closeButton")) << "it is gone already";
  http.delay = 0;
  leave<MissionRewardDialog>();
  arriveAt<HomeScene>();
  settle();
  EXPECT_TRUE(player().isDoneNoticeFlag(8));
}

}  // namespace
