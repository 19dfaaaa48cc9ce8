#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/player/EventPart.h"
#include "data/player/UserDataWrapper.h"
#include "journeys/Journey.h"
#include "scene/home/HomeScene.h"
#include "scene/kitchen/CookingScene.h"

using namespace yolkmote;
using Words = TuvServletConstants;

namespace {

using HomeButtons = Journey;
using HomeOnBothPhones = Journeys;
ON_BOTH_PHONES(HomeOnBothPhones);

TEST_F(HomeButtons, EachTellsTheServerWhereItLeads) {
  startAtHome({{"noFilmDraws"}});
  for (const auto& [button, state] :
       {std::pair("shopButton", Words::GENERAL_ENTER_SHOP),
        std::pair("collectionButton", Words::GENERAL_ENTER_COLLECTION),
        std::pair("challengeButton", Words::GENERAL_ENTER_MISSION),
        std::pair("gachaButton", Words::GENERAL_ENTER_GACHA),
        std::pair("friendButton", Words::GENERAL_ENTER_FRIEND),
        std::pair("profileButton", Words::GENERAL_ENTER_PROFILE)}) {
    const auto home = opened<HomeScene>();
    doubleTap(button);
    until("another screen", [&] { return home->isDisposed(); });
    settle();
    EXPECT_EQ(sent(state), 1) << button;
    if (!opened<HomeScene>()) goBack();
    arriveAt<HomeScene>();
  }
}

TEST_P(HomeOnBothPhones, ABeginnerSeesOnlyWhatHeHasEarnedAndIsAskedBeforeQuitting) {
  startAtTitle({{"step", 7}, {"notices", 2}, {"hiding", "0"}});
  logIn();
  reach("shopButton");
  look("beginner");
  for (const char* later :
       {"collectionButton", "challengeButton", "gachaButton", "friendButton", "cameraButton"})
    EXPECT_FALSE(shows(later)) << later;
  tap("leftButton.ArrowButton");
  tap("kitchenware2.lockButton");
  look("locked");
  goBack();
  reach("rightButton.ArrowButton");
  look("firstKitchen");
  goBack();
  run(1);
  EXPECT_EQ(shows("%dialog.button.yes"), device.phone == "android");
}

TEST_P(HomeOnBothPhones, AFriendsAnswerShowsOnceAndStaysAWhile) {
  startAtHome({{"visited", "0"}});
  // The notice of what he has left comes first.
  read("Mochi");
  EXPECT_FALSE(shows("messageGroup"));
  goBack();
  see("messageGroup");
  settle();
  tapAt(320, 800);
  look("answer");
  EXPECT_TRUE(shows("messageGroup"));
  run(3);
  tapAt(320, 800);
  waitUntilGone("messageGroup");
  EXPECT_EQ(serverRecord()->sendTouchCount, 0);
  restartAtHome();
  settle();
  EXPECT_FALSE(shows("messageGroup"));
}

TEST_P(HomeOnBothPhones, TheCameraOpensOnlyWithItsPermission) {
  startAtHome();
  tap("cameraButton");
  tap("btn1");
  read("%ar.permissionRequest.title");
  look("noCamera");
  goBack();
  EXPECT_EQ(sent(Words::GENERAL_ENTER_AR), 0);
  tap("cameraButton");
  tap("btn0");
  until("the camera", [this] { return sent(Words::GENERAL_ENTER_AR) == 1; });
}

TEST_F(HomeButtons, ASlotCountsDownAndItAndTheBadgesLeadIntoCookingOnce) {
  startAtHome({{"cooking", {2, 100}}, {"quietMissions"}});
  tap("leftButton.ArrowButton");
  reach("rightButton.ArrowButton");
  const std::string rest = textOf("kitchenware1.time");
  look("cooking");
  EXPECT_LT(textOf("kitchenware1.time"), rest);
  passTime(100);
  see("kitchenware1.done");
  look("finished");

  doubleTap("kitchenware0.button");
  arriveAt<CookingScene>();
  player().placeYolkmote(27);
  goBack();
  leave<CookingScene>();
  EXPECT_EQ(sent(Words::GENERAL_ENTER_COOKING), 1);
  for (const char* badge : {"emptyButton", "completedButton"}) {
    tap("rightButton.ArrowButton");
    see("yolkmoteButton.image");
    reach("leftButton.ArrowButton");
    look("newlyPlaced");
    tap(badge);
    arriveAt<CookingScene>();
    look(badge);
    goBack();
    leave<CookingScene>();
  }
}

TEST_F(HomeButtons, TheTickersTurn) {
  startAtHome();
  read("event.notice.2");
  read("event.notice.1");
  player().updateMailNoticeIconIds(std::vector{1, 2});
  Screen::updateScenes();
  look("icons");
  waitUntilGone("icon0");
  see("icon0");
  tap("eventNoticeButton");
  reach("btnDeliver");  // the festival's mail leads to the ranking
}

TEST_F(HomeButtons, TheNextEventsComeWhileHomeStandsOpen) {
  startAtHome();
  const auto rankings = UserDataWrapper::eventPart().getRankingIds();
  passTime(days(2));
  until("the new ranking", [&] {
    const auto next = UserDataWrapper::eventPart().getRankingIds();
    return !next.empty() && next != rankings;
  });
  EXPECT_EQ(sent(Words::GENERAL_EXTRA), 1);
  look("next-events");
  tap("eventNoticeButton");
  reach("btnDeliver");
}

}  // namespace
