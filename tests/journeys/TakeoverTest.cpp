#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "journeys/Journey.h"
#include "net/HttpConnector.h"
#include "net/PacketUtil.h"
#include "platform/runtime/Device.h"
#include "scene/home/HomeScene.h"
#include "scene/shop/ShopScene_Yolkmote.h"
#include "scene/title/TitleScene.h"

using namespace yolkmote;
using Words = TuvServletConstants;

namespace {

class Takeover : public Journeys {
 protected:
  void open() {
    tap("btnTakeover");
    tap("btn0");
    see("btnGenerate");
  }
  void fill(const std::string& first, const std::string& second) {
    type("input1", first);
    type("input2", second);
  }
  /// As he may type it from paper.
  static std::string inSmallLetters(std::string code) {
    std::ranges::transform(code, code.begin(), [](uint8_t letter) { return std::tolower(letter); });
    return code;
  }
  void useCode(const std::string& code, const std::string& password) {
    fill(code, password);
    tap("btnOk");
    tap("btn0");
  }
};
ON_BOTH_PHONES(Takeover);

TEST_P(Takeover, TheAccountMovesToAnotherDevice) {
  startAtTitle({{"veteran"}});
  const int32_t uid = serverRecord()->uid;
  open();
  look("0-choice");
  doubleTap("btnGenerate");
  fill("egg", "egg");
  EXPECT_FALSE(isEnabled("btnOk"));
  fill("eggs", "egg5");
  read("takeover.pw.mismatch");
  look("1-password");
  type("input2", "eggs");
  doubleTap("btnOk");
  tap("btnCode");
  read("takeover.code.copy");
  tap("btn0");
  const std::string code = textOf("btnCode");
  EXPECT_EQ(runtime::device::clipboardText(), code);
  EXPECT_FALSE(shows("btnPw"));
  EXPECT_EQ(sent(Words::GENERAL_CHECK_TAKEOVER_CODE), 1);
  EXPECT_EQ(sent(Words::GENERAL_REQUEST_TAKEOVER_CODE), 1);
  tap("btnClose");

  open();
  tap("btnGenerate");
  see("btnPw");
  look("2-code");
  tap("btnPw");
  type("input1", "bacon12");
  compose("input2", "ベーコン");
  read("takeover.mismatch.charcode");
  compose("input2", "ｂａｃｏｎ１２");
  tap("btnOk");
  read("takeover.pw.reset.success");
  tap("btn0");
  tap("btnClose");
  open();
  tap("btnInput");
  useCode(code, "bacon12");
  read("takeover.err.use.same.user");

  useDevice("new");
  startAtTitle();
  open();
  tap("btnGenerate");
  read("takeover.err.noaccount");
  tap("btn0");
  tap("btnInput");
  useCode(code, "eggs");
  read("takeover.err.use.invalid.code");
  look("3-use");
  loseAnswers();
  useCode(inSmallLetters(code), "bacon12");
  read("takeover.err.use");
  settle();
  EXPECT_EQ(DataStorage::getUiid(), idOf("new"));
  EXPECT_TRUE(isEnabled("btnOk"));

  // The answer finds the dialog closed.
  http.delay = 3;
  useCode(code, "bacon12");
  run(1);
  EXPECT_FALSE(isEnabled("btnOk"));
  tap("btnCancel");
  read("takeover.success");
  http.delay = 0;
  tap("btn0");
  arriveAt<HomeScene>();
  EXPECT_EQ(player().getUid(), uid);
  EXPECT_EQ(logged(DataStorage::getUiid()) + logged(code) + logged("bacon12"), 0);
}

TEST_P(Takeover, WhatARequestInFlightRefusesCanBeTriedAgain) {
  startAtHome();
  order({{"player", idOf("friend")}, {"veteran"}});
  const std::string password = "eggs";
  const Value answer =
      ask("friend", PacketUtil::createWithObject(Words::GENERAL_REQUEST_TAKEOVER_CODE, password));
  Engine::recoverScene();
  arriveAt<TitleScene>();
  open();
  tap("btnInput");
  fill(answer.at(0).asText(), password);
  tap("btnOk");
  http.delay = 3;
  HttpConnector::main().sendRequest(PacketUtil::createWithInt(Words::GENERAL_TOUCH_BANNER, 1));
  announce("overlapped");
  tap("btn0");
  read("takeover.err.use");
  http.delay = 0;
  settle();
  EXPECT_EQ(DataStorage::getUiid(), idOf("phone"));
  tap("btnOk");
  tap("btn0");
  read("takeover.success");
  tap("btn0");
  arriveAt<HomeScene>();
}

using OldPhone = Journey;

TEST_F(OldPhone, LearnsThatTheAccountHasMoved) {
  startAtHome();
  DataStorage::setAccessToken({"key", "secret"});
  const Object creature = reach("yolkmoteButton");
  for (int32_t i = 0; i < 5; ++i) tap(creature);
  moveAccount();
  announce("error response");
  tap("shopButton");
  read("message.error.moved");
  look("moved");
  run(5);
  EXPECT_EQ(sent(Words::GENERAL_ENTER_SHOP), 1);
  // What home asks meanwhile waits below the message, and so does the question after an absence.
  passTime(minutes(1));
  loseFocus();
  regainFocus();
  run(5);
  tap("btn0");
  arriveAt<TitleScene>();
  EXPECT_TRUE(isEnabled("btnTakeover") && isEnabled("btnCache"));
  // Nothing that the last player has earned may go out in a new one's name.
  const int32_t pings = sent(Words::GENERAL_PING);
  loseFocus();
  run(60);
  regainFocus();
  run(1);
  EXPECT_EQ(sent(Words::GENERAL_PING), pings);
  // From here on it is the phone of a new player.
  const int32_t introductions = sent(Words::GENERAL_APPSFLYER_UID);
  logIn();
  see("btn_yes");
  EXPECT_EQ(sent(Words::GENERAL_APPSFLYER_UID), introductions + 1);
  EXPECT_FALSE(serverRecord()->dropItemEvent);
  EXPECT_FALSE(DataStorage::getAccessToken());
}

TEST_F(OldPhone, NeitherSellsNorGivesAwayAnEmptyGame) {
  startAtHome();
  tap("shopButton");
  arriveAt<ShopScene_Yolkmote>();
  moveAccount();
  announce("error response");
  tap("money");
  read("message.error.moved");
  tap("btn0");
  arriveAt<TitleScene>();
  tap("btnTakeover");
  tap("btn0");
  tap("btnGenerate");
  read("takeover.err.noaccount");
  tap("btn0");

  tap("btnInput");
  type("input1", "123456789");
  type("input2", "eggs");
  tap("btnOk");
  reach("btn0");
  look("question");
  EXPECT_FALSE(shows("roomButton")) << "it would lead to the old home";
  tap("btn0");
  read("takeover.err.use.invalid.code");
}

TEST_F(OldPhone, TouchesOfThePlayerWhoLeftAreNobodys) {
  startAtHome();
  const Object creature = reach("yolkmoteButton");
  for (int32_t i = 0; i < 5; ++i) tap(creature);
  ASSERT_TRUE(DataStorage::getLocalData()->existsPendingNum());
  moveAccount();
  restartAtTitle();
  logIn();
  see("btn_yes");
  EXPECT_FALSE(DataStorage::getLocalData()->existsPendingNum());
}

}  // namespace
