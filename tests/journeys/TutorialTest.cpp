/*
 * Plays the guided first steps of the game through to free play, and then the talks that notices
 * call up at home. The tutorial tests start at the title with a chosen step, log in and let
 * obliging::until carry the game on until a condition on the player or the screen holds. Progress
 * is read from the player's data, where 7 is free play. Restarts and kills in between check that a
 * step broken off can be taken up again.
 */
#include "data/GameSetting.h"
#include "data/compati/RuleDef.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/player/KitchenwarePart.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "journeys/Journey.h"
#include "journeys/harness/Obliging.h"
#include "scene/home/HomeScene.h"
#include "scene/kitchen/roulette/CookingResultDialog.h"
#include "ui/guide/GuideTalkPanel.h"

using namespace yolkmote;
using Words = TuvServletConstants;

namespace {

int32_t step() {
  return player().getTutorialProgress();
}

using FirstPlay = Journeys;
ON_BOTH_PHONES(FirstPlay);

TEST_P(FirstPlay, TheGuideLeadsFromTheFirstTouchToFreePlay) {
  startAtTitle({{"step", 2}});
  logIn();
  arriveAt<HomeScene>();
  // Step 6 is part of the condition, so a btn_yes shown at an earlier step does not end the wait.
  obliging::until(*this, "the push question", [] { return shows("btn_yes") && step() == 6; });
  look("push");
  // The second tap must not finish the tutorial again: the count of requests below has to stay 1.
  doubleTap("btn_yes");
  reach("usefulButton");
  EXPECT_EQ(step(), 7);
  EXPECT_EQ(sent(Words::PACKET_FINISHED_TUTORIAL_GUIDE), 1);
  // 31 is 11111 in binary, so the five lowest bits must all have reached the server's record.
  EXPECT_EQ(serverRecord()->pushFlags, 31);
}

using Tutorial = Journey;

TEST_F(Tutorial, NothingLeadsAwayAndEachStepCanBeBegunAgain) {
  startAtTitle({{"step", 2}});
  logIn();
  arriveAt<HomeScene>();
  // Step 3 has no pass of its own: the pass for 2 runs on into its talk further down.
  for (const int32_t at : {2, 4, 5}) {
    obliging::until(*this, "an arrow", [&] { return step() == at && obliging::isPointedAt(); });
    // Scene, page and sentence are noted before the stray touches, to be compared with what is
    // there after them.
    HomeScene* home = opened<HomeScene>().get();
    const double page = home->placeOf("room")[0];
    const int32_t sentence = Engine::getGuideTalkPanel()->getCurrentIndex();
    pressBack();
    for (const double y : {50, 140, 240, 400, 930}) {
      for (const double x : {70, 320, 570}) tapAt(x, y);
    }
    pressAt(320, 300);
    for (int32_t i = 0; i < 10; ++i) move(at == 4 ? -30 : 30);
    release();
    // A change of scene or page set off by the touches needs this time to show; without it the
    // checks could pass too early.
    run(1.5);
    EXPECT_TRUE(Engine::isTopScene(home) && canTouch());
    EXPECT_EQ(home->placeOf("room")[0], page);
    EXPECT_EQ(Engine::getGuideTalkPanel()->getCurrentIndex(), sentence);

    // In the middle of the step: while the board cooks, or while it rains.
    if (at == 4)
      obliging::until(*this, "cooking", [this] { return sent(Words::COOKING_START) > 0; });
    if (at == 5) obliging::until(*this, "the shower", [] { return player().existsHeavenEvent(); });
    restartAtHome();
    // Only the pass for step 2 goes on to a second restart, in the middle of the next talk.
    if (at > 2) continue;
    obliging::until(*this, "the second creature",
                    [] { return says(GameSetting::getGuideText("guideTalk.3.10")); });
    restartAtHome();
  }
  obliging::until(*this, "the push question", [] { return shows("btn_yes"); });
  restartAtHome();
  obliging::until(*this, "free play", [] { return step() == 7; });
}

TEST_F(Tutorial, TheFirstDishNeverBurns) {
  startAtTitle({{"step", 4}});
  logIn();
  arriveAt<HomeScene>();
  const auto isReady = [] { return UserDataWrapper::kitchenwarePart().finishedCooking(0); };
  obliging::until(*this, "the dish", isReady);
  // The week passes only once the dish is ready, so all seven days count as time left standing.
  passTime(days(7));
  obliging::until(*this, "the wheel", [] { return shows("tapStart"); });
  EXPECT_FALSE(shows("tooMatchTimeMessageGroup"));
  obliging::until(*this, "the next step", [] { return step() == 5; });
}

TEST_F(Tutorial, TheFirstDishIsCookedOnceThoughTheGameEndsWithItsResult) {
  startAtTitle({{"step", 4}});
  logIn();
  obliging::until(*this, "the result", [] { return opened<CookingResultDialog>() != nullptr; });
  // The kill comes with the result still open, so nothing that closing it would do can have run.
  // Step 5 after the restart shows that the dish was already counted.
  kill();
  restartAtHome();
  EXPECT_EQ(step(), 5);
}

TEST_F(Tutorial, TheFirstShowerWaitsForTheGuidesWordOnIt) {
  device.language = "en";
  startAtTitle({{"step", 5}});
  logIn();
  arriveAt<HomeScene>();
  obliging::until(*this, "the shower", [] { return player().existsHeavenEvent(); });
  const auto isTalking = [] { return !Engine::getGuideTalkPanel()->isInterrupted(); };
  until("the guide's word on it", isTalking);
  run(0.9);
  passTime(9);
  // After 0.9 and 9 seconds he must still be talking, or the check below would prove nothing.
  ASSERT_TRUE(isTalking());
  until("the end of his word", [&] { return !isTalking(); });
  // The shower's time may only begin when his word ends. With a rule of 30 seconds, one that began
  // with the talk would be at 9 + 29 = 38 by now, and over.
  run(GameSetting::getRule().heavenTimeSecs - 1);
  EXPECT_TRUE(player().existsHeavenEvent());
  obliging::until(*this, "the next step", [] { return step() == 6; });
}

class NoticeTalks : public Journey, public testing::WithParamInterface<int32_t> {};
INSTANTIATE_TEST_SUITE_P(, NoticeTalks,
                         testing::Values(17, 23, 15, 7, 9, 10, 21, 5, 22, 26, 18, 4, 19, 25),
                         testing::PrintToStringParamName());

TEST_P(NoticeTalks, BeginOnEitherPageAndEndForGood) {
  const int32_t notice = GetParam();
  startAtHome({{"quietMissions"}});
  for (const int32_t side : {UserDataWrapper::HOME_LEFT, UserDataWrapper::HOME_RIGHT}) {
    settle();
    // Sets the flag anew for each page, since the talk on the first page has marked it as done.
    order({{"notice", {notice, NoticeFlagData::FLAG_SET}}});
    player().setHomeScrollPosition(side);
    // Home is opened again after the flag and the page are set, so that it starts with both.
    HomeScene::open();
    arriveAt<GuideTalkPanel>();
    obliging::until(*this, "the talk's end", [] { return !Engine::getGuideTalkPanel(); });
    EXPECT_TRUE(player().isDoneNoticeFlag(notice));
  }
  restartAtHome();
  reach("shopButton");
}

}  // namespace
