/*
 * Plays the friends' screens from both sides: requests and approvals, search, visits that leave
 * money and help, presents, and changes the other player makes meanwhile. One fixture template
 * puts the shared steps on top of either journey base, so the tests that run on both phones and
 * those that run once use the same helpers. Orders change the server's state at the start or in
 * the middle of a test, where the app may still show the old one. Requests in another player's
 * name go to the server without a screen of his.
 */
#include "data/compati/ItemParam.h"
#include "data/compati/Mails.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/player/FriendPart.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "journeys/Journey.h"
#include "net/PacketUtil.h"
#include "platform/runtime/Device.h"
#include "scene/friend/FriendDetailDialog.h"
#include "scene/friend/FriendPresentDialog.h"
#include "scene/friend/FriendPresentListDialog.h"
#include "scene/friend/FriendRoomScene.h"
#include "scene/friend/FriendScene_Yolkmote.h"
#include "scene/friend/FriendlyRewardDialog.h"
#include "scene/friend/sns/SnsFriendDetailDialog.h"
#include "scene/home/HomeScene.h"

namespace yolkmote {
namespace {

using Words = TuvServletConstants;
// Both names stand for the same button; OK answers a message and YES a question.
constexpr const char *OK = "btn0", *YES = "btn0";
// Places in the table of residents.
constexpr int64_t MOCHI = 0, HANA = 1, BENEDICT = 2, PIP = 3;

template <class Base>
class WithFriends : public Base {
 protected:
  // The base is a template parameter, so its members are found only through this->, and a call
  // with an explicit type also needs the word template.
  void openFriends() {
    this->tap("friendButton");
    this->template arriveAt<FriendScene_Yolkmote>();
  }
  void visit(const std::string& name) {
    this->tap(this->row(name), "roomButton");
    this->template arriveAt<FriendRoomScene>();
  }
  void dismiss(const std::string& words) {
    this->read(words);
    this->tap(OK);
  }
  /// A veteran without a device; answers his public id.
  int32_t addPlayer(const std::string& name) {
    // The player is named first and the entries behind him are meant for him; the wishes ordered
    // for bob further down have the same form.
    this->order({{"player", this->idOf(name)}, {"veteran"}, {"quietMissions"}});
    return this->serverRecord(name)->encodedUid;
  }
  // Puts the request straight to the server and drops the answer; the screen that is open on the
  // phone takes no part in it.
  void askAs(const std::string& name, int32_t type, std::vector<int32_t> numbers) {
    this->ask(name, PacketUtil::createWithInt(type, std::move(numbers)));
  }
  static int32_t ownUid() { return UserDataWrapper::data()->encodedUid; }
};
using Friends = WithFriends<Journey>;
using FriendScreens = WithFriends<Journeys>;
ON_BOTH_PHONES(FriendScreens);

TEST_P(FriendScreens, ALonePlayerFindsFriendsAmongTheResidents) {
  tolerate("たまごやきがすき", "a player's name");
  startAtHome({{"quietMissions"}});
  openFriends();
  look("empty");
  tap("btn_tab1");
  tap("approveTouchField");
  look("requests");
  tap(row("Mochi"), "approveButton");
  dismiss("friend.message.follower.approve.title");

  tap("btn_tab2");
  look("recommended");
  for (const char* name : {"Hana", "Benedict", "Pip"}) {
    tap(row(name), "applyButton");
    dismiss("friend.message.follow.apply.title");
  }
  tap("btn_tab1");
  tap(row("Pip"), "cancelButton");
  dismiss("friend.message.follow.cancel.title");

  tap("btn_tab3");
  tap("copyToClipboard");
  dismiss("profile.message.clipboard.desc");
  EXPECT_EQ(runtime::device::clipboardText(), textOf("searchGroup.id"));
  // Mochi, just approved, is the first in the list. The search has to find the player in spite of
  // the x in front of the number.
  type("textInput",
       "x" + std::to_string(UserDataWrapper::friendPart().getFriendList().at(0)->encodedUid));
  tap("searchButton");
  see(row("Mochi"), "roomButton");
  look("search");
  tap("searchGroup.button");
  look("bonus");
  tap("btnClose");
  tap("radioFb");
  read("%sns.link.facebook.follower");
  look("networks");
  goBack();

  tap("numFriendButton");
  look("extension");
  tap("tradeButton");
  dismiss("%maxFriendsExtension.desc");
  waitUntilGone("tradeButton");
  EXPECT_EQ(textOf("numFriendButton.max"), "15");

  // Gives Hana and Benedict time to answer; the screen is then opened anew to show them. Pip's
  // request was taken back before.
  passTime(10);
  goBack();
  openFriends();
  EXPECT_EQ(textOf("btn_tab0.num"), "2");
  tap("sortBtn");
  tap("sortBtn2");
  look("sort");
  tap("changeBtn");
  waitUntilGone("changeBtn");
  look("list");
  visit("Benedict");
  // Three friends make a ring: from Benedict on to Hana, to Mochi and back to Benedict. Pip
  // doesn't turn up in it.
  for (const char* next : {"Hana", "Mochi", "Benedict"}) {
    tap("nextRoomButton");
    read(next);
  }
  tap("goBackButton");
  arriveAt<FriendScene_Yolkmote>();
}

TEST_P(FriendScreens, AVisitLeavesMoneyAnAnswerAndHelp) {
  // Hana starts at 95, just short of the reward at 100, so the help given in the kitchen is enough
  // to bring it up.
  startAtHome({{"friendly", {HANA, 95}}, {"friend", PIP}, {"quietMissions"}});
  openFriends();
  visit("Hana");
  look("room");
  tap("choiceButton1");
  waitUntilGone("questionGroup");
  // Each of the 12 taps is worth 14 here, which makes 168. The question has to be gone before the
  // taps count.
  for (int32_t i = 0; i < 12; ++i) tapAt(320, 700);
  run(0.2);
  EXPECT_EQ(textOf("presentMoneyGroup.num"), std::to_string(12 * 14));

  tap("assistButton");
  look("kitchen");
  tapAt(158, 290);  // the spoon that beckons above the oven
  look("items");
  tap(row("list", 0), "button");
  look("item");
  // The answer gets lost and the button is hit twice, yet the help must count once: 1/5 in the
  // kitchen and a single FRIEND_ASSIST at the end.
  loseAnswers();
  doubleTap("useButton");
  read("friendlyResult.assist.desc");
  look("gain");
  goBack();
  read("%friendlyReward.title");
  look("reward");
  tap("btn_back");
  see(row("list", 0), "disable");
  goBack();
  waitUntilGone("list");
  EXPECT_EQ(textOf("assistGroup.num"), "1/5");

  goBack();
  read("friendRoom.friendPresent.result.desc.friendly.1");
  look("money");
  tap("btn_back");
  arriveAt<HomeScene>();
  EXPECT_EQ(sent(Words::FRIEND_ASSIST), 1);
}

TEST_P(FriendScreens, APresentFillsHeartsAndTheLog) {
  startAtHome({{"friendly", {MOCHI, 440}}, {"quietMissions"}});
  openFriends();
  // 440 lies past the rewards at 100 and 250 but below the one at 450, so two dialogs come now and
  // the third follows the first present.
  for (int32_t level = 0; level < 2; ++level) {
    read(level == 0 ? "100" : "250");
    tap("btn_back");
  }
  tap(row("Mochi"), "detailButton");
  look("detail");
  tap("wanted0.button");
  look("payment");
  tap("btnYp");
  tap(YES);
  read("friendlyResult.present.desc");
  tap("btn_back");
  read("450");
  tap("btn_back");
  tap("wanted0.button");
  tap("btnEgg");
  tap(YES);
  read("friendlyResult.present.desc");
  goBack();
  look("given");
  EXPECT_EQ(textOf("FriendDetailDialog.friendly"), "500/1000");
  goBack();
  leave<FriendDetailDialog>();

  FriendPresentListDialog::show(1);
  look("wanting");
  tap(row("Mochi"), "presentButton");
  // Closed without paying, so the log at the end still holds just the two presents given above.
  tap("btnClose");
  waitUntilGone("btnYp");
  goBack();
  tap(row("Mochi"), "detailButton");
  arriveAt<FriendDetailDialog>();
  const int32_t mochi = UserDataWrapper::friendPart().getFriendList().at(0)->encodedUid;
  EXPECT_EQ(player().getFriendPresentLogs(mochi)->size(), 2u);
}

TEST_P(FriendScreens, APlayerOfANetworkIsAskedAndHisPresentLeadsToHisRoom) {
  startAtHome({{"quietMissions"}});
  const Value found = ask("phone", PacketUtil::createWithIntAndObject(
                                       Words::GENERAL_SEARCH_SNS_PROFILE, {0}, "1,7003"))
                          .at(0);
  // Stops on an empty answer, as the next line takes the first profile.
  ASSERT_EQ(found.size(), 1);
  const auto pip = found.at(0).as<UserProfileData>();
  SnsFriendDetailDialog::show(pip, 0, nullptr, {});
  look("found");
  tap("btnApply");
  dismiss("friend.message.follow.apply.title");
  leave<SnsFriendDetailDialog>();

  passTime(10);
  restartAtHome();
  // The mail is made up here instead of coming from the server; the sender's id ties it to Pip,
  // whose room the button leads to.
  const auto mail = std::make_shared<SystemMailData>();
  mail->senderEncodedUid = pip->encodedUid;
  mail->item = std::make_shared<ItemParam>(ItemParam::KIND_YOLKMOTE, 1, 1);
  FriendPresentDialog::show(mail, nullptr, {});
  look("received");
  tap("btn0");
  arriveAt<FriendRoomScene>();
  settle();
  pressAt(320, 700);
  run(0.3);
  // The strokes go by turns 110 one way and 110 back, with the finger down until the release.
  for (int32_t stroke = 0; stroke < 4; ++stroke) move(stroke % 2 ? -110 : 110);
  release();
  tap("goBackButton");
  read("%friendRoom.friendPresent.result.title");
  // The visited player's rank is the money of a single tap, so any other sum shows that the
  // strokes were counted.
  EXPECT_NE(textOf("moneyGroup.money"), uiText("common.money", pip->playerRank))
      << "rubbing gives more than a tap";
  tap("btn_back");
  arriveAt<HomeScene>();
}

TEST_F(Friends, TwoPlayersMeetAndABlockedOneNeverShows) {
  const int32_t bob = addPlayer("bob");
  addPlayer("pest");
  startAtHome({{"quietMissions"}});
  askAs("pest", Words::GENERAL_FRIEND_REQUEST_FOLLOW, {ownUid()});
  const std::string bobsName = serverRecord("bob")->playerName,
                    pest = serverRecord("pest")->playerName;
  const std::string ownName = UserDataWrapper::data()->playerName;
  openFriends();
  tap("btn_tab3");
  type("textInput", std::to_string(bob));
  tap("searchButton");
  tap(row(bobsName), "applyButton");
  tap(OK);
  tap("btn_tab1");
  tap("approveTouchField");
  tap(row(pest), "refuseButton");
  tap(YES);
  // Lets the refusal go through before the same player asks again.
  settle();
  // This second request is the one the app must turn down by itself after the restart, with one
  // FRIEND_REMOVE_FOLLOWER_AUTO and nothing to see in the list.
  askAs("pest", Words::GENERAL_FRIEND_REQUEST_FOLLOW, {ownUid()});

  useDevice("bob");
  startAtHome();
  openFriends();
  EXPECT_EQ(textOf("btn_tab1.num"), "2");
  tap("btn_tab1");
  tap("approveTouchField");
  tap(row(ownName), "approveButton");
  tap(OK);

  useDevice("phone");
  // The friendship and the refusal have to outlast a restart of the server.
  server.stop();
  server.start();
  restartAtHome();
  openFriends();
  row(bobsName);
  EXPECT_EQ(sent(Words::FRIEND_REMOVE_FOLLOWER_AUTO), 1);
  EXPECT_EQ(textOf("btn_tab1.num"), "1") << "only the resident is waiting";
}

TEST_F(Friends, WhoAsksMeanwhileIsFoundAndAccepted) {
  const int32_t bob = addPlayer("bob");
  startAtHome({{"quietMissions"}});
  openFriends();
  // Bob asks after the friends' screen was opened, so the search has to find out that he is
  // waiting and offer to approve him instead of asking him.
  askAs("bob", Words::GENERAL_FRIEND_REQUEST_FOLLOW, {ownUid()});
  tap("btn_tab3");
  type("textInput", std::to_string(bob));
  tap("searchButton");
  // A second friendship arises on the server behind the open screen. The count after the approval
  // is therefore 2, Hana and bob, while the list knows bob alone and his room has no next one to
  // go to.
  order({{"friend", HANA}});
  tap(row(serverRecord("bob")->playerName), "approveButton");
  dismiss("friend.message.follower.approve.title");
  EXPECT_EQ(textOf("numFriendButton.num"), "2");
  tap("btn_tab0");
  visit(serverRecord("bob")->playerName);
  EXPECT_FALSE(shows("nextRoomButton")) << "the other one isn't listed yet";
}

TEST_F(Friends, TheGuideTalksOnceTheRewardsAreTaken) {
  startAtHome(
      {{"notice", {NoticeFlagData::NOTICE_FRIEND_DETAIL, 1}}, {"friend", HANA}, {"quietMissions"}});
  openFriends();
  // 100 is enough for a reward, so its dialog comes up over the detail, where the guide's talk is
  // due as well.
  order({{"friendly", {HANA, 100}}});
  tap(row("Hana"), "detailButton");
  arriveAt<FriendlyRewardDialog>();
  // Gives the talk time to come too early; it must wait until the reward dialog is closed.
  run(1);
  EXPECT_FALSE(Engine::getGuideTalkPanel());
  goBack();
  until("the talk", [] { return Engine::getGuideTalkPanel() != nullptr; });
}

TEST_F(Friends, ANewFriendsPresentTellsWhoSentIt) {
  const int32_t bob = addPlayer("bob");
  const std::string name = serverRecord("bob")->playerName;
  startAtHome({{"quietMissions"}});
  // Each asks the other directly at the server, which makes them friends without the phone's own
  // list hearing of it.
  ask("phone", PacketUtil::createWithInt(Words::GENERAL_FRIEND_REQUEST_FOLLOW, bob));
  askAs("bob", Words::GENERAL_FRIEND_REQUEST_FOLLOW, {ownUid()});
  // In the first round the sender is missing from the phone's list: his name must show, but no way
  // to his room. The restart in the second round loads the list, and the button appears.
  for (const bool isKnown : {false, true}) {
    order({{"given", {bob, 1}}});
    if (isKnown) restartAtHome();
    tap("infoButton");
    tap(row("list", 0), "button");
    arriveAt<FriendPresentDialog>();
    settle();
    EXPECT_EQ(textOf("profileGroup.name"), name);
    EXPECT_EQ(shows("btn0"), isKnown) << "the way to his room";
    look(isKnown ? "known" : "new");
    goBack();
    leave<FriendPresentDialog>();
  }
}

TEST_F(Friends, ASilentLoginForgetsNobody) {
  addPlayer("bob");
  const std::string name = serverRecord("bob")->playerName;
  startAtHome({{"friend", HANA}, {"quietMissions"}});
  askAs("bob", Words::GENERAL_FRIEND_REQUEST_FOLLOW, {ownUid()});
  openFriends();
  tap("btn_tab1");
  tap("approveTouchField");
  // The approvals that follow meet a closed session and have to log in again unseen. Both waiting
  // requests must still be there afterwards, and so must Hana, who was a friend before.
  closeSessions();
  for (const std::string& each : {std::string("Mochi"), name}) {
    tap(row(each), "approveButton");
    dismiss("friend.message.follower.approve.title");
  }
  tap("btn_tab0");
  for (const std::string& each : {std::string("Mochi"), name}) row(each);
  tap(row("Hana"), "detailButton");
  arriveAt<FriendDetailDialog>();

  // Three friends less Hana leave two. This time the player logs in by hand, and the phone must
  // take over the loss as well.
  order({{"unfriend", HANA}});
  Engine::recoverScene();
  logIn();
  arriveAt<HomeScene>();
  EXPECT_EQ(UserDataWrapper::friendPart().getFriendList().size(), 2u);
}

TEST_F(Friends, WhatTheOtherDidMeanwhileCostsNothing) {
  const int32_t bob = addPlayer("bob");
  const std::string name = serverRecord("bob")->playerName;
  startAtHome({{"friend", bob}, {"friend", MOCHI}, {"quietMissions"}});
  openFriends();
  visit("Mochi");
  tap("assistButton");
  tap("kitchenware0.button");
  tap(row("list", 0), "button");
  see("useButton");
  // Mochi leaves while the item is already chosen, so its use must end in a message and not in a
  // gain.
  order({{"unfriend", MOCHI}});
  tap("useButton");
  dismiss("friendRoom.warning.1");
  goBack();
  tap("rightButton.ArrowButton");
  tap("detailButton");
  dismiss("friendDetail.warning.1");
  arriveAt<FriendScene_Yolkmote>();

  order({{"player", idOf("bob")}, {"want", {0, 1}}});
  tap(row(name), "detailButton");
  tap("wanted0.button");
  // The first number is the place of the wish and the second what is wanted, with 0 for nothing.
  // The phone still shows the old wish and learns of the change when it tries to pay.
  order({{"player", idOf("bob")}, {"want", {0, 0}}});
  tap("btnEgg");
  tap(YES);
  dismiss("friendDetail.warning.2");
  see("wanted0.none");
  goBack();
  order({{"player", idOf("bob")}, {"want", {0, 2}}});
  tap(row(name), "detailButton");
  tap("wanted0.button");
  see("spDeliver");
  tap("btnYp");
  see(YES);
  // The event closes while the question is open, so the first YES doesn't settle it: the dialog
  // asks once more, and the second YES gives the present.
  order({{"event", "closed"}});
  tap(YES);
  read("friendDetail.present.title");
  tap(YES);
  read("friendlyResult.present.desc");
  goBack();
  waitUntilGone("FriendlyResultDialog");
  goBack();
  // Mochi has gone already, so with bob the last friend leaves and the list ends up empty.
  askAs("bob", Words::GENERAL_FRIEND_REMOVE_FOLLOW, {ownUid()});
  visit(name);
  dismiss("friendDetail.warning.1");
  read("%friend.empty.friends");
}

TEST_F(Friends, TouchMoneyOutlastsADeadLine) {
  startAtHome({{"friend", PIP}, {"quietMissions"}});
  openFriends();
  visit("Pip");
  settle();
  // The sum read at the end is 500, no multiple of 101, so the taps can't all have paid the same;
  // the room says that it is done.
  for (int32_t i = 0; i < 101; ++i) tapAt(320, 700);
  read("%friendRoom.friendPresent.done");
  // The line dies before the money is handed over. Nothing has been sent by then, so the phone
  // itself must keep the sum until the next login brings the result.
  stopServer();
  tap("choiceButton0");
  tap("%dialog.button.totitle");
  see("imgTap");
  EXPECT_EQ(sent(Words::GENERAL_PRESENT_MONEY_TO_FRIEND), 0);
  server.start();
  logIn();
  read("%friendRoom.friendPresent.result.title");
  read("500");
  tap("btn_back");
}

TEST_F(Friends, TheGuideShowsListDetailAndRoom) {
  // Notices 5, 11 and 12 make the talks 1005, 1011 and 1012 due, one each for the list, the detail
  // and the room.
  startAtHome({{"friend", BENEDICT},
               {"notice", {5, 1}},
               {"notice", {11, 1}},
               {"notice", {12, 1}},
               {"quietMissions"}});
  // Both ends are included: 1005 from 1 to 6 reads guideTalk.1005.1 up to guideTalk.1005.6. A tap
  // leads on to the next sentence, so one left out would make the following read fail.
  const auto listen = [&](int32_t talk, int32_t from, int32_t to) {
    for (int32_t sentence = from; sentence <= to; ++sentence) {
      const std::string key = StringUtil::format("guideTalk.%1.%2", talk, sentence);
      read(GameSetting::getGuideText(key));
      run(3);
      glimpse(key);
      tapAt(320, 560);
    }
  };
  openFriends();
  listen(1005, 1, 6);
  tap(row("Benedict"), "detailButton");
  listen(1011, 0, 2);
  tap("FriendDetailDialog.roomButton");
  listen(1012, 0, 2);
  tap("choiceButton0");
}

}  // namespace
}  // namespace yolkmote
