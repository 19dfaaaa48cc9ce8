#include <filesystem>

#include "data/GameSetting.h"
#include "data/compati/TuvServletConstants.h"
#include "data/device/DataStorage.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/LoadingDialog.h"
#include "journeys/Journey.h"
#include "journeys/harness/Sight.h"
#include "net/HttpConnector.h"
#include "net/PacketUtil.h"
#include "platform/runtime/Files.h"
#include "platform/runtime/Window.h"
#include "scene/home/HomeScene.h"
#include "scene/menu/MenuDialog.h"
#include "scene/title/TitleScene.h"
#include "support/FullDisk.h"
#include "ui/dialogs/MessageDialog.h"

using namespace yolkmote;
using Words = TuvServletConstants;

namespace {

/// What goes wrong between the start and the home screen, and how the player gets there all the
/// same.
using Trouble = Journey;

TEST_F(Trouble, TheServerIsDownAtFirst) {
  stopServer();
  announce("generateUiid failed");
  launch();
  tap(read("日本語"));
  tap(read("はい"));
  read("サーバーにつながりませんでした");
  look("0-no-server");
  tap("btn0");
  see("close");
  look("1-maintenance-page");
  tap("close");
  read("サーバーにつながりませんでした");
  server.start();
  tap("btn1");
  see("logoGroup");
}

TEST_F(Trouble, MasterDataGrowsOldAndTheServerForgetsThePlayer) {
  startAtTitle({{"veteran"}, {"version", 7}});
  EXPECT_EQ(GameSetting::def().version, 7);
  server.order({{"version", "8"}});
  tap("imgTap");
  arriveAt<HomeScene>();
  EXPECT_EQ(GameSetting::def().version, 8);

  quit();
  server.stop();
  std::filesystem::remove_all(folder() + "/server");
  server.start();
  order({{"version", 8}, {"veteran"}});
  launch();
  arriveAt<TitleScene>();
  EXPECT_EQ(GameSetting::def().version, 8);
  tap("imgTap");
  arriveAt<HomeScene>();
}

TEST_F(Trouble, ADeviceThatHasLostItsPlayerBeginsAnew) {
  startAtTitle();
  const std::string before = DataStorage::getUiid();
  quit();
  device.language = "en";
  const runtime::Folder stores(folder() + "/phone/storage/stores");
  const std::string file = "yolkmote_uiid.secret";
  stores.write(file, {1, 2, 3});
  announce("storage");
  announce("data broken");
  launch();
  read("This device has lost the key");
  look("3-lost");
  tap("btn0");
  tap(read("English"));
  tap("btn0");
  arriveAt<TitleScene>();
  EXPECT_NE(DataStorage::getUiid(), before);
  restartAtTitle();

  // It isn't lost while it only can't be read.
  quit();
  const runtime::Bytes kept = *stores.read(file);
  stores.remove(file);
  stores.write(file + "/in-the-way", {});
  launch();
  read("Your game can't be opened");
  look("4-locked");
  stores.remove(file);
  stores.write(file, kept);
  tap("btn0");
  arriveAt<TitleScene>();
}

TEST_F(Trouble, AFullDiskIsToldAtTheFirstLogin) {
  device.language = "en";
  launch();
  tap(read("English"));
  tap("btn0");
  arriveAt<TitleScene>();
  announce("can't be written");
  {
    const FullDisk disk(0);
    tap("imgTap");
    read("message.error.storage_failed");
  }
  tap("btn0");
  reach("btnLocale");
}

TEST_F(Trouble, TheQuestionAfterALostAnswerOutlastsAnAbsence) {
  startAtHome();
  loseAnswers(2);
  tap("shopButton");
  see("%dialog.button.retry");
  loseFocus();
  regainFocus();
  tap("%dialog.button.retry");
  leave<HomeScene>();
}

TEST_F(Trouble, AScreenThatTakesLongSaysSoAndAnAbsenceIsNoPartOfIt) {
  device.language = "en";  // whose pictures the network brings
  startAtHome();
  http.delay = 4;
  tap("menuButton");
  run(0.5);
  EXPECT_FALSE(LoadingDialog::isShown());
  run(1);
  EXPECT_TRUE(LoadingDialog::isShown());
  loseFocus();
  passTime(minutes(2));
  regainFocus();
  run(1.5);
  EXPECT_FALSE(says("message.error.scene_timeout"));
  http.delay = 0;
  arriveAt<MenuDialog>();
}

TEST_F(Trouble, AMessageUnderTheOverlayGivesWayToTheQuestion) {
  startAtHome();
  MessageDialog::show(MessageDialog::TYPE_MESSAGE, "first");
  loseAnswers(2);
  loseFocus();
  regainFocus();
  tap("btn0");
  tap("%dialog.button.retry");
}

TEST_F(Trouble, TouchesDuringASilentLoginKeepTheirMoney) {
  startAtHome();
  const Object creature = reach("yolkmoteButton");
  closeSessions();
  http.delay = 1;
  // The first request meets the closed session, the second waits, and later touches have none yet.
  for (int32_t i = 0; i < 20; ++i) {
    tap(creature);
    if (i < 2) HttpConnector::main().sendRequest(PacketUtil::create(Words::GENERAL_PING));
  }
  run(5);
  expectSameStock();
}

TEST_F(Trouble, WhatWaitsForASilentLoginThatFailsEndsAtTheTitle) {
  startAtHome();
  const Object creature = reach("yolkmoteButton");
  for (int32_t i = 0; i < 20; ++i) tap(creature);
  const int32_t money = player().getMoney();
  // The session closes under that request, and the login finds no server.
  const auto failAt = [this](int32_t type) {
    http.onRequest = [this, type, before = sent(type)](const runtime::HttpRequest& request) {
      if (request.url.ends_with("/main") && sent(type) > before) closeSessions();
      if (!request.url.ends_with("/entrance")) return;
      http.onRequest = nullptr;
      stopServer();
    };
  };
  const auto comeBack = [this] {
    arriveAt<TitleScene>();
    server.start();
    logIn();
    arriveAt<HomeScene>();
  };
  failAt(Words::GENERAL_PING);
  tap("metal");
  read("message.connection.error.atlogin");
  tap("btn0");
  tap("close");
  comeBack();
  settle();
  EXPECT_EQ(player().getMoney(), money);

  tap("shopButton");
  failAt(Words::HOME_GET_INFO);
  tap("roomButton");
  read("message.connection.error.atlogin");
  tap("btn1");
  comeBack();
}

TEST_F(Trouble, AClosedServerTakesNoCoins) {
  startAtHome();
  announce("error response");
  for (const char* reason : {"maintenance", "congestion"}) {
    const Object creature = reach("yolkmoteButton");
    for (int32_t i = 0; i < 20; ++i) tap(creature);
    const int32_t money = player().getMoney();
    order({{reason, 1}});
    tap("shopButton");
    tap(reason == std::string("maintenance") ? "btn1" : "btn0");
    order({{reason, 0}});
    logIn();
    arriveAt<HomeScene>();
    settle();
    EXPECT_EQ(player().getMoney(), money) << reason;
  }
}

TEST_F(Trouble, OfTwoFingersThatLetGoTogetherOneCounts) {
  startAtHome();
  const Object buttons[] = {reach("menuButton"), reach("infoButton")};
  const size_t scenes = Engine::sceneStack().size();
  const double pixels = quorral::Display::current().pixelsPerPoint();
  for (const auto type : {runtime::InputEvent::POINTER_DOWN, runtime::InputEvent::POINTER_UP}) {
    for (const int32_t finger : {0, 1}) {
      const quorral::Point place = sight::middleOf(*buttons[finger]);
      window().push(
          {.type = type, .pointer = finger + 1, .x = place.x * pixels, .y = place.y * pixels});
    }
    frame();
  }
  settle();
  EXPECT_EQ(Engine::sceneStack().size(), scenes + 1);
}

TEST_F(Trouble, AFingerThatIsLiftedUnheardHoldsNothing) {
  startAtHome();
  http.delay = 0.5;
  // He leaves with the finger down, and lifts it while the game asks whether it is still logged in.
  const auto leaveHolding = [this](const char* name) {
    const Object held = reach(name);
    press(held);
    run(0.3);
    loseFocus();
    regainFocus();
    release();
    run(1);
    return held;
  };
  EXPECT_EQ(leaveHolding("shopButton")->scaleX(), 1);
  leaveHolding("yolkmoteButton");
  swipe("bgQuad", 300);
  reach("rightButton.ArrowButton");
}

TEST_F(Trouble, TheTitleWaitsForNoFingerThatWasLiftedUnheard) {
  startAtTitle({{"veteran"}});
  const quorral::Point places[] = {sight::middleOf(*reach("btnLocale")), {320, 560}};
  const auto send = [&](runtime::InputEvent::Type type, int32_t finger) {
    window().push(
        {.type = type, .pointer = finger + 1, .x = places[finger].x, .y = places[finger].y});
    run(0.1);
  };
  for (const int32_t finger : {0, 1}) send(runtime::InputEvent::POINTER_DOWN, finger);
  for (const int32_t finger : {0, 1}) send(runtime::InputEvent::POINTER_UP, finger);
  tap("%dialog.button.cancel");
  run(1);
  logIn();
  arriveAt<HomeScene>();
}

TEST_F(Trouble, MaintenanceAndThenAnotherLanguage) {
  startAtTitle({{"veteran"}});
  announce("error response");
  server.order({{"maintenance", "1"}});
  tap("imgTap");
  read("メンテナンス中です");
  tap("btn0");
  see("close");
  tap("close");
  // A new title, whose player is not logged in.
  server.order({{"maintenance", "0"}});
  see("btnLocale");

  tap("btnLocale");
  tap(read("English"));
  stopServer();
  tap("btn0");
  read("The download failed.");
  tolerate("Japanese", "the English texts have not come yet");
  look("2-no-download");
  server.start();
  server.order({{"version", "9"}});
  tap("btn0");
  until("the English title", [] { return Engine::getLocale() == "en"; });
  arriveAt<TitleScene>();
  read("Transfer");
  tap("imgTap");
  tap("btnClose");
  arriveAt<HomeScene>();
}

}  // namespace
