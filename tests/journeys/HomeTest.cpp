#include "data/compati/ProgressData.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/compati/YolkmoteDefs.h"
#include "data/player/EventPart.h"
#include "data/player/UsefulPart.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/sound/SoundManager.h"
#include "journeys/Journey.h"
#include "journeys/harness/Obliging.h"
#include "net/PacketUtil.h"
#include "scene/home/HomeScene.h"
#include "scene/home/hidden/HidingWay.h"

using namespace yolkmote;
using Words = TuvServletConstants;
using Touch = TouchEventDef;

namespace {

int32_t money() {
  return player().getMoney();
}

class Home : public Journey {
 protected:
  using Journey::Journey;

  /// Taps the creature, and once more if that touch only made it swing.
  void pokeUntil(const std::function<bool()>& happened) {
    for (int32_t taps = 0; taps < 10; ++taps) {
      tapAt(320, 680);
      run(0.2);
      if (happened()) return;
      run(1.2);
    }
    fail("the creature doesn't answer");
  }
  void startShower() {
    pokeUntil([] { return player().existsHeavenEvent(); });
  }
  void comeHomeAgain(Orders orders = {}) {
    order(orders);
    const auto old = opened<HomeScene>();
    HomeScene::open();
    until("a new home", [&] { return opened<HomeScene>() != old; });
    settle();
  }
  void recoverToTitle() {
    Engine::recoverScene();
    leave<HomeScene>();
    logIn();
    arriveAt<HomeScene>();
    settle();
  }
};

TEST_F(Home, TapsAndRubsPayAndTheServerAgreesEvenWhenAnAnswerIsLost) {
  startAtHome({{"touch", {Touch::EVENT_VOICE, 0, 0}}});
  look("room");
  const int32_t before = money();
  pokeUntil([] { return shows("serif"); });
  glimpse("voice");
  EXPECT_GT(money(), before);
  waitUntilGone("serif");

  const int32_t tapped = money();
  press(see("yolkmoteButton"));
  run(0.3);
  for (const double stroke : {90, -180, 180, -180}) move(stroke);
  glimpse("rubbed");
  EXPECT_GT(money(), tapped);
  release();
  run(1);
  EXPECT_TRUE(shows("shopButton")) << "rubbing turned the page";

  const int32_t shown = money();
  loseAnswers();
  comeHomeAgain();
  restartAtHome();
  EXPECT_EQ(money(), shown);

  // Touches that no request has reported yet outlast a restart, and a return to the title.
  for (const bool restarts : {true, false}) {
    tap("yolkmoteButton");
    const int32_t unreported = money();
    restarts ? restartAtHome() : recoverToTitle();
    EXPECT_EQ(money(), unreported);
  }
}

TEST_F(Home, ADropPaysOnceThoughItIsTappedThroughTheShield) {
  startAtHome({{"touch", {Touch::EVENT_SOY_SAUCE_FISH_GOLD, 0, 0}}});
  pokeUntil([] { return shows("dropItemButton"); });
  reach("dropItemButton");
  glimpse("drop");
  tapAt(320, 680);
  const int32_t before = money(), drop = 50 * player().getRank();
  for (int32_t taps = 0; taps < 4; ++taps) {
    tapAt(460, 780);
    run(0.25);
  }
  waitUntilGone("dropItemButton");
  EXPECT_EQ((money() - before) / drop, 1);
  comeHomeAgain();
}

TEST_F(Home, AShowerIsSweptUpAndWhatIsLeftVanishes) {
  startAtHome({{"touch", {Touch::EVENT_HEAVEN, 0, 30}}});
  startShower();
  run(2.2);
  glimpse("shower");
  run(2);
  const int32_t before = money();
  // Beside the heap, on a button and below it.
  for (const double y : {780, 831}) {
    pressAt(40, y);
    for (int32_t step = 0; step < 28; ++step) move(20);
    release();
  }
  glimpse("swept");
  reach("usefulButton");
  reach("shopButton");
  EXPECT_TRUE(player().existsHeavenEvent()) << "they were free only after the shower";
  until("the shower's end", [] { return !player().existsHeavenEvent(); });
  EXPECT_GT(money(), before);
  EXPECT_LT(money() - before, 30 * 10 * player().getRank());

  // One without items ends at once, and the creature answers again.
  comeHomeAgain();
  comeHomeAgain({{"touch", {Touch::EVENT_HEAVEN, 0, 0}}});
  startShower();
  run(3);
  EXPECT_FALSE(player().existsHeavenEvent());
  comeHomeAgain();
}

TEST_F(Home, AnOwnVoiceIsUnlockedOnceAndThenSpokenInTheRoom) {
  startAtHome({{"touch", {Touch::EVENT_VOICE, Touch::VOICE_YOLKMOTE_1, 0}}});
  const int32_t metal = player().getMetal();
  press(see("yolkmoteButton"));
  run(0.3);
  for (const double stroke : {90, -180, 180, -180}) move(stroke);
  reach("playButton");
  release();
  look("unlocked");
  tap("playButton");
  goBack();
  read("presentComment.title");
  goBack();
  until("the present", [&] { return player().getMetal() == metal + 1; });
  settle();
  swipe("bgQuad", 300);
  tap("rightButton.ArrowButton");  // the creature has let go of the finger
  reach("leftButton.ArrowButton");

  SoundManager::enableVoice = false;
  comeHomeAgain({{"touch", {Touch::EVENT_VOICE, Touch::VOICE_YOLKMOTE_1, 0}}});
  pokeUntil([] { return shows("serif"); });
  waitUntilGone("serif");
  SoundManager::enableVoice = true;
  EXPECT_EQ(sent(Words::HOME_UNLOCK_VOICE), 1);
  comeHomeAgain();
}

TEST_F(Home, APresentIsHisEvenIfHomeEndsBeforeItIsSeen) {
  startAtHome({{"touch", {Touch::EVENT_VOICE, Touch::VOICE_YOLKMOTE_1, 0}}});
  const int32_t metal = player().getMetal();
  pokeUntil([this] { return sent(Words::HOME_UNLOCK_VOICE) > 0; });
  reach("playButton");
  comeHomeAgain();
  EXPECT_EQ(player().getMetal(), metal + 1);
}

TEST_F(Home, DaydreamsAreCountedAndPaidOut) {
  startAtHome();
  EXPECT_FALSE(shows("delusionButton"));
  passTime(minutes(61));
  reach("delusionButton");
  look("daydreams");
  EXPECT_EQ(textOf("delusion"), "×2");
  const int32_t before = money();
  doubleTap("delusionButton");
  waitUntilGone("delusionButton");
  EXPECT_GT(money(), before);
  EXPECT_EQ(sent(Words::HOME_DELUSION), 1);

  // He leaves while the coins still fly, and the counter lacks none of them.
  passTime(hours(5));
  tap("delusionButton");
  tap("shopButton");
  leave<HomeScene>();
  EXPECT_EQ(textOf("money.text"), withCommas(money()));
}

TEST_F(Home, ARecoveryInAShowerOrAPayOutLeavesNothingBehind) {
  startAtHome({{"touch", {Touch::EVENT_HEAVEN, 0, 127}}});
  startShower();
  run(3);
  recoverToTitle();
  passTime(hours(5));
  tap("delusionButton");
  run(0.2);
  recoverToTitle();
  EXPECT_FALSE(shows("delusionButton"));
}

TEST_F(Home, ThePagesTurnAndTheHourAndTheEventsShowInTheWindow) {
  startAtHome();
  swipe("bgQuad", 300);
  reach("rightButton.ArrowButton");
  look("kitchen");
  EXPECT_FALSE(shows("profileButton"));
  EXPECT_TRUE(shows("kitchenware4.newSprite")) << "the event's recipes";
  comeHomeAgain({{"event", "none"}});
  tap("rightButton.ArrowButton");
  reach("leftButton.ArrowButton");

  for (const auto& [hour, sky, music] :
       {std::tuple(12, 0x7ECFF7u, "Title_home"), std::tuple(18, 0x4A85ADu, "Home"),
        std::tuple(4, 0xB5FAFFu, "Title_home")}) {
    passTimeUntilHour(hour);
    comeHomeAgain();
    EXPECT_EQ(opened<HomeScene>()->part<quorral::Quad>("bgQuad")->color(), sky);
    EXPECT_EQ(SoundManager::getplayingMusicName(), music);
    look("at" + std::to_string(hour));
  }

  const auto party = std::make_shared<EventData>();
  party->id = 9;
  party->endRestTimeSecs = 1000;
  party->decorationId = 3;
  party->chBGM = {"Shop", "Shop"};
  UserDataWrapper::eventPart().update({party});
  comeHomeAgain();
  EXPECT_EQ(SoundManager::getplayingMusicName(), "Shop");
  look("party");
}

TEST_F(Home, AUsefulItemTurnsTheRainbowAndPaysMoreUntilItRunsOut) {
  startAtHome({{"hold", {8, 1, 1}}, {"noFilmDraws"}});
  tap("usefulButton");
  tap("btn_tab0");
  look("rooms");
  tap("btn_tab1");
  look("usefuls");
  tap(row("list", 0), "button");
  reach("useButton");
  look("useful");
  goBack();
  tap(row("list", 0), "button");
  tap("useButton");
  tap("btn0");
  see("bombEffect");
  look("rainbow");
  EXPECT_FALSE(shows("list"));
  EXPECT_EQ(UserDataWrapper::usefulPart().getNumUseful(1), 0);
  EXPECT_EQ(player().getTouchBonusRange(), (std::vector{1, 5}));
  for (const char* button : {"shopButton", "collectionButton", "challengeButton", "gachaButton",
                             "friendButton", "profileButton"}) {
    tap(button);
    leave<HomeScene>();
    see("ability.time");
    look(std::string("rainbow-") + button);
    goBack();
    arriveAt<HomeScene>();
  }

  passTime(minutes(31));
  waitUntilGone("bombEffect");
  settle();
  EXPECT_EQ(player().getTouchBonusRange(), (std::vector{0, 2}));

  // The second item brings a shower with the next touch.
  tap("usefulButton");
  tap(row("list", 1), "button");
  tap("useButton");
  tap("btn0");
  waitUntilGone("useButton");
  startShower();
  comeHomeAgain();
}

TEST_F(Home, AHiddenCreatureIsFoundAndPaysOnce) {
  startAtHome({{"hiding", 2}, {"chance", "hiddenUseful:2"}});
  const int32_t before = money();
  see("hideYolkmote");
  glimpse("hiding");
  doubleTap("hideYolkmote");
  reach("btnClose");
  look("found");
  tap("btnClose");
  read("hide.yolkmote.touch.title2");
  goBack();
  waitUntilGone("hideYolkmote");
  EXPECT_GT(money(), before);
  EXPECT_EQ(sent(Words::HOME_HIDE_YOLKO), 1);

  // The walker leaves by himself, far beyond the kitchen wall, which stays where it is.
  comeHomeAgain({{"hiding", 7}});
  until("the walker's end", [] { return player().hideYolkoId == 0; });
  tap("leftButton.ArrowButton");
  reach("rightButton.ArrowButton");
  EXPECT_NEAR(opened<HomeScene>()->placeOf("room")[0], 670, 1);
}

TEST_F(Home, TheGuideGoesOnWhenTheHiddenCreatureBringsNothing) {
  startAtHome({{"hiding", 0},
               {"quietMissions"},
               {"notice", {NoticeFlagData::NOTICE_HIDE_YOLKO_GUIDE, NoticeFlagData::FLAG_SET}}});
  obliging::until(*this, "the arrow", obliging::isPointedAt);
  ask("phone", PacketUtil::create(Words::HOME_HIDE_YOLKO));  // he has had the prize
  tap("hideYolkmote");
  obliging::until(*this, "free play", obliging::isFreeAtHome);
  waitUntilGone("hideYolkmote");
  restartAtHome();
  reach("shopButton");
}

TEST(HidingWays, EveryKindMovesAsItsWaySays) {
  const struct {
    int32_t kind;
    double time, x, y, duration;
  } cases[] = {{1, 0.2, 191.75, 870, 2.4}, {2, 2.8, 980, 135, 6.4}, {3, 2.8, 1265, 750, 3.85},
               {4, 0.3, 460, 162, 0.7},    {5, 1.75, 300, 900, 4},  {6, 2.5, 800, 650, 5},
               {7, 2.4, 1010, 278, 11},    {99, 20, -370, 280, 11}};
  for (const auto& [kind, time, x, y, duration] : cases) {
    const HidingWay way = HidingWay::of(kind);
    EXPECT_NEAR(way.at(time).x, x, 0.01) << kind;
    EXPECT_NEAR(way.at(time).y, y, 0.01) << kind;
    EXPECT_NEAR(way.duration(), duration, 0.01) << kind;
  }
}

}  // namespace
