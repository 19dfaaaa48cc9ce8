#include "common/social/FacebookManager.h"
#include "common/social/TwitterManager.h"
#include "data/GameSetting.h"
#include "data/compati/RuleDef.h"
#include "data/compati/UserData.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "journeys/Journey.h"
#include "platform/tolvane/controls/WebView.h"

using namespace yolkmote;

namespace {

constexpr const char* YES = "%dialog.button.yes";
constexpr const char* UNREACHABLE = "sns.link.twitter.error.1";

class Networks : public Journey {
 protected:
  Networks() : Journey({.language = "en"}) {}

  void openDialog() {
    tap("friendButton");
    tap("btn_tab3");
    tap("searchGroup.button");
  }
  runtime::HttpAnswer send(const runtime::HttpRequest& request) {
    runtime::HttpAnswer answer;
    http.send(request, always([&](const runtime::HttpAnswer& given) { answer = given; }));
    frame();
    return answer;
  }
  /// Where the link with these words leads on the page in the browser.
  std::string linkInBrowser(const std::string& words) {
    const runtime::Bytes body = send({.url = addressInBrowser()}).body;
    const std::string page(body.begin(), body.end());
    const size_t end = page.find("\">" + words), start = page.rfind('"', end - 1) + 1;
    std::string link = page.substr(start, end - start);
    if (const size_t amp = link.find("&amp;"); amp != std::string::npos) link.erase(amp + 1, 4);
    return link;
  }
  /// Its first link.
  void allowOnPage() {
    const auto view = see<tolvane::WebView>("page");
    const double pixels = quorral::Display::current().pixelsPerPoint();
    for (double y = 0; y < 1000 && !view->isDisposed(); y += 20) {
      view->page().tap(static_cast<int32_t>(320 * pixels), static_cast<int32_t>(y * pixels));
      frame();
    }
  }
  template <class Manager>
  void load() {
    result = friends = 99;
    Manager::load(always([this](int32_t, const std::vector<std::string>& ids) {
                    friends = static_cast<int32_t>(ids.size());
                    Engine::hideLoading();
                  }),
                  false, always([this](int32_t, int32_t given) { result = given; }));
  }
  void expectError() {
    read(UNREACHABLE);
    goBack();
    waitUntilGone(std::string("%") + UNREACHABLE);
    EXPECT_TRUE(canTouch());
  }

  int32_t friends = 0, result = 0;
};

TEST_F(Networks, TwitterIsLinkedThroughTheBrowserUntilItIsUnlinked) {
  startAtHome({{"quietMissions"}});
  const int32_t metal = player().getMetal();
  openDialog();
  tap("btnClose");
  tap("btnLink");
  tap(YES);
  const std::string allowed = linkInBrowser("Allow as Sunny");
  openUrl("yolkmote://auth?oauth_token=another&oauth_verifier=1");
  run(1);
  EXPECT_FALSE(TwitterManager::isLinked());
  openUrl(allowed);
  read("sns.link.bonus.title");
  goBack();
  see(row("Pip"), "btnDetail");
  look("twitter");
  EXPECT_EQ(player().getMetal(), metal + 5);
  for (const std::string& secret :
       {DataStorage::getAccessToken()->key, DataStorage::getAccessToken()->secret}) {
    EXPECT_EQ(logged(secret), 0);
    EXPECT_EQ(server.log().find(secret), std::string::npos);
  }

  restartAtHome();
  openDialog();
  see(row("Pip"), "btnDetail");
  tap("btnDissolve");
  tap(YES);
  see("btnLink");
  EXPECT_FALSE(DataStorage::getAccessToken());
  EXPECT_EQ(serverRecord()->snsTwitterUid, "");
}

TEST_F(Networks, ASignInThatFailsEndsWithFreeTouches) {
  startAtHome({{"quietMissions"}});
  load<TwitterManager>();
  tap(YES);
  openUrl(linkInBrowser("Deny"));
  until("he hears that there are no friends", [&] { return friends == 0; });
  EXPECT_TRUE(canTouch());

  order({{"networks", "down"}});
  load<TwitterManager>();
  tap(YES);
  expectError();
  order({{"networks", "up"}});

  std::string& secret = GameSetting::def().rule->twitter_Secret;
  secret += "x";
  load<TwitterManager>();
  tap(YES);
  expectError();
  secret.pop_back();

  runtime::HttpRequest last;
  http.onRequest = [&, before = http.onRequest](const runtime::HttpRequest& request) {
    before(request);
    if (!request.authorization.empty()) last = request;
  };
  load<TwitterManager>();
  tap(YES);
  openUrl(linkInBrowser("Allow as Poach"));
  read("sns.link.bonus.title");
  goBack();
  EXPECT_EQ(friends, 200);
  EXPECT_EQ(serverRecord()->snsTwitterUid, "9007199254740993");
  EXPECT_EQ(send(runtime::HttpRequest(last)).status, 401) << "a nonce counts once";
  http.onRequest = nullptr;

  DataStorage::getLocalData()->setSnsTwitterUids({"1"});  // found last time
  load<TwitterManager>();
  tap(YES);
  until("the new friends", [&] { return friends == 200; });
}

TEST_F(Networks, FacebookLogsInOnAPageAndRefreshesTwice) {
  startAtHome({{"quietMissions"}});
  // The question is about a page that waits behind it.
  resize(1136, 1136);
  load<FacebookManager>();
  see(YES);
  resize(640, 1136);
  tap(YES);
  EXPECT_EQ(see("page")->width(), Engine::getSceneBounds().width);
  look("facebook");
  goBack();
  until("the page has gone", [&] { return result == 1; });
  load<FacebookManager>();
  tap(YES);
  tap("close");
  until("the page has gone", [&] { return result == 1; });

  load<FacebookManager>();
  tap(YES);
  allowOnPage();
  read("sns.link.bonus.title");
  goBack();
  EXPECT_EQ(std::pair(result, friends), std::pair(0, 4));
  for (int32_t round = 0; round < 2; ++round) {
    load<FacebookManager>();
    tap(YES);
    allowOnPage();
    read("sns.link.facebook.update");
    tap(YES);
    until("the friends have come", [&] { return result == 0 && friends == 4; });
  }
  FacebookManager::unlink();
  until("it is unlinked", [] { return !FacebookManager::isLinked(); });
}

}  // namespace
