#include "common/DialogMail.h"
#include "common/DialogSystemMailChecker.h"
#include "data/compati/Mails.h"
#include "data/compati/TuvServletConstants.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "journeys/Journey.h"
#include "scene/home/HomeScene.h"
#include "scene/info/PublicRelationsDialog.h"
#include "scene/mission/MissionScene.h"
#include "scene/title/TitleScene.h"
#include "ui/items/AcquiredItemDialog.h"

using namespace yolkmote;

namespace {

class DialogMails : public Journey {
 protected:
  static int32_t timesReceived(int32_t present) {
    return player().getNumAcquiredIdentifiedPresent(present);
  }
  void closePage() {
    see("page");
    goBack();
  }
};

TEST_F(DialogMails, ComeInOrderAndHandOverTheirPresentAfterThePage) {
  startAtHome({{"mail", "message,page,check,present,mission"}});
  read("おてがみ");
  look("message");
  goBack();
  closePage();
  read("おひさままつり");
  look("picture");
  tap("%dialog.button.check");
  closePage();

  read("プレゼントだよ");
  tap("%dialog.button.check");
  see("page");
  EXPECT_EQ(timesReceived(2), 0);
  goBack();
  arriveAt<AcquiredItemDialog>();
  EXPECT_EQ(timesReceived(2), 1);
  goBack();
  goBack();

  read("ミッションを見てみよう。");
  tap("%dialog.button.mission");
  arriveAt<MissionScene>();

  order({{"mail", "present,pr"}});
  restartAtHome();
  arriveAt<PublicRelationsDialog>();
  EXPECT_EQ(timesReceived(2), 1);
}

TEST_F(DialogMails, APresentWaitsForTheReturnFromTheBrowserButNotBeyondALogin) {
  startAtHome({{"mail", "browser,review"}});
  tap("%dialog.button.check");
  EXPECT_EQ(addressInBrowser(), server.url() + "/ykm/static/rsrc/html/cafe_ja.html");
  loseFocus();
  EXPECT_EQ(timesReceived(3), 0);
  regainFocus();
  arriveAt<AcquiredItemDialog>();
  goBack();

  tap("%dialog.button.bored");
  tap("%dialog.button.toform");
  closePage();

  bool wentOn = false;
  DialogSystemMailChecker::setFocusGainedCallback(always([&] { wentOn = true; }));
  UserDataWrapper::init(serverRecord());
  DialogSystemMailChecker::onFocusGained();
  EXPECT_FALSE(wentOn);
}

TEST_F(DialogMails, APresentThatASilentLoginHasBroughtIsShownAllTheSame) {
  startAtHome({{"mail", "present"}});
  tap("%dialog.button.check");
  see("page");
  closeSessions();
  loseFocus();
  regainFocus();
  until("the silent login", [] { return timesReceived(2) == 1; });
  goBack();
  arriveAt<AcquiredItemDialog>();
  EXPECT_EQ(timesReceived(2), 1);
  expectSameStock();
}

TEST_F(DialogMails, NoPageLeadsOnAfterARecovery) {
  startAtHome({{"mail", "present,message"}});
  tap("%dialog.button.check");
  see("page");
  Engine::recoverScene();
  arriveAt<TitleScene>();
  if (shows("page")) tap("close");
  run(1);
  EXPECT_FALSE(opened<AcquiredItemDialog>());
  logIn();
  arriveAt<HomeScene>();
  EXPECT_EQ(timesReceived(2), 1);
}

TEST_F(DialogMails, TheBrowserIsOpenedForAnInstallATweetAndAReview) {
  startAtHome({{"event", "none"}, {"mail", "ranking,install,tweet,review,message"}});
  tap("%dialog.button.yes");
  for (const auto& [button, address] :
       {std::pair{"%dialog.button.install", "/store_ja.html"},
        std::pair{"%dialog.button.tweet", "/tweet?text=Yolkmote%21"}}) {
    tap(button);
    EXPECT_TRUE(addressInBrowser().ends_with(address));
    loseFocus();
    regainFocus();
  }
  tap("%dialog.button.enjoy");
  tap("%dialog.button.review");
  EXPECT_TRUE(addressInBrowser().ends_with("=googleplay"));
  read("ranking.msg.no.ranking");
  EXPECT_NE(player().popDialogSystemMail(), nullptr) << "the chain has ended";
}

TEST_F(DialogMails, AddressAndMessageSayWhatToDo) {
  startAtHome();
  const auto parse = [](const char* url, const char* message = "Hello") {
    SystemMailData mail;
    mail.url = url;
    mail.message = message;
    return DialogMail::read(mail);
  };
  const DialogMail all = parse("type#13!flat#share!image#fair!fparam#7!present#42!adjust#a!a.html");
  EXPECT_EQ(std::tie(all.dialogType, all.flat, all.picture, all.flatParam, all.presentId, all.page),
            std::tuple(13, "share", "fair", 7, 42, "a.html"));
  EXPECT_EQ(parse("foo!direct!a.html").page, "foo!direct!a.html");
  EXPECT_TRUE(parse("image#navigate_pic!a.html").external);
  EXPECT_EQ(parse("{server}/a.html").page, server.url() + "/a.html");
  EXPECT_TRUE(parse("twitter:a b").page.ends_with("=a%20b"));
  EXPECT_EQ(parse("", R"({"tweet": "a"})").messageType, MessageTypes::TYPE_SYSTEMMAIL_URL);
  EXPECT_FALSE(parse("pr!", R"({"pr": true})").isPr);
  EXPECT_TRUE(parse("", R"({"pr": "true"})").isPr);
  EXPECT_EQ(parse("type#1!", R"({"type": 0})").dialogType, 1);
  EXPECT_EQ(parse("", R"({"present": 3})").presentId, 3);
  EXPECT_TRUE(parse("", R"({"url": "a.html"})").direct);
  EXPECT_EQ(parse("", "{no JSON").message, "{no JSON");
  const DialogMail android = parse("", R"({"urlAndroid": "message#Hi!install#b!navigate!c"})");
  EXPECT_EQ(std::tie(android.message, android.installUrl, android.installExternal, android.page),
            std::tuple("Hi", "b", true, "c"));
}

}  // namespace
