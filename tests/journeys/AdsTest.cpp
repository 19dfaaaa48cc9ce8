#include <gmock/gmock.h>

#include "common/ads/BannerAdvertisingManager.h"
#include "common/ads/InterstitialAdvertisingManager.h"
#include "common/ads/OfferwallAdvertisingManager.h"
#include "data/GameSetting.h"
#include "data/compati/ItemParam.h"
#include "data/compati/TuvServletConstants.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/UserDataWrapper.h"
#include "data/player/VideoAdPart.h"
#include "engine/Engine.h"
#include "engine/LoadingDialog.h"
#include "journeys/Journey.h"
#include "journeys/harness/OnPhone.h"
#include "platform/phone/Screen.h"
#include "platform/runtime/Files.h"
#include "platform/runtime/Window.h"
#include "scene/gacha/GachaResultDialog.h"
#include "scene/home/HomeScene.h"
#include "scene/kitchen/roulette/MetalOffers.h"
#include "scene/title/TitleScene.h"
#include "ui/ads/InterstitialUI.h"
#include "ui/ads/MovieDialog.h"
#include "ui/ads/VideoAdConfirmDialog.h"
#include "ui/ads/VideoAdWaitingDialog.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/kit/GoTo.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"

namespace {

using namespace yolkmote;
using phone::Trouble;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using Banners = BannerAdvertisingManager;
using Words = TuvServletConstants;

constexpr const char* ALL_BANNERS = "Imobile:20,Nend:20,Five:20,IronSource:20,Tallowfin:20";
constexpr const char* ALL_INTERSTITIALS = "Imobile:101,Nend:101,IronSource:101,Tallowfin:101";

class Ads : public Journeys {
 protected:
  /// As startAtHome(), but the networks have time to load, and something may cover the home.
  void logInWith(Orders orders) {
    order({{"veteran"}, {"hiding", 0}});
    startAtTitle(orders);
    run(1);
    logIn();
  }

  static RuleDef& rule() { return *GameSetting::def().rule; }
  bool musicPlays() { return hear(0.5) > 0.02; }  // above what an effect leaves ringing
  /// All that the strip shows.
  static std::string banner() {
    return (phone::current() ? onPhone::views() : "") + (shows("spAdBG.banner") ? "house" : "");
  }

  void offerFilm() {
    VideoAdConfirmDialog::show(VideoAdConfirmDialog::TYPE_OTHER, uiText("videoAdConfirm.title"),
                               uiText("videoAdConfirm.gacha.desc"),
                               uiText("videoAdConfirm.gacha.caution"),
                               always([this](int32_t answer) { answers.push_back(answer); }));
    arriveAt<VideoAdConfirmDialog>();
  }
  void offerFilmOf(const std::string& company) {
    order({{"videoads", "Maio:0,Tapjoy:0,Nend:0,IronSource:0,Chartboost:0," + company + ":100"}});
    offerFilm();
  }
  void watchHouseFilm(int32_t id) {
    rule().promotionVideoIdAndRatio = {{{id, 1}}};
    announce("Video advertisement was exhausted");
    offerFilm();
    tap("btn_ok");
    until("the countdown", [] { return shows("timer") && says("4"); });
  }
  void earnTenPoints() {
    until("the offerwall", OfferwallAdvertisingManager::canShowOfferwall);
    OfferwallAdvertisingManager::showOfferwallAds();
    onPhone::tap(*this, "task");
    onPhone::tap(*this, "task");
    glimpse("offerwall");
    onPhone::tap(*this, "close");
    run(1);
  }
  /// The trouble begins as soon as the game claims its points.
  void loseClaim(const std::function<void()>& trouble) {
    const int32_t before = sent(Words::GENERAL_GET_OFFERWALL_REWARD);
    http.onRequest = [=, this](auto&) {
      if (sent(Words::GENERAL_GET_OFFERWALL_REWARD) == before) return;
      const auto now = trouble;
      http.onRequest = nullptr;
      now();
    };
  }
  void claimInto(const std::function<void()>& trouble) {
    loseClaim(trouble);
    earnTenPoints();
    comeBack();
  }
  void expectPaidOnceWhateverEndsTheClaim() {
    int32_t paid = player().getMetal();
    const auto expectTenMore = [&](const char* after) {
      EXPECT_EQ(player().getMetal(), paid += 10) << after;
    };
    claimInto([this] { stopServer(); });
    kill();
    server.start();
    restartAtHome();
    expectTenMore("a request that never arrived");

    claimInto([this] { loseAnswers(); });
    kill();
    restartAtHome();
    expectTenMore("a lost answer that had paid them");

    claimInto([this] { loseAnswers(); });
    run(8);
    expectTenMore("a second try in the same session");

    claimInto([this] { closeSessions(); });
    run(2);
    expectTenMore("a closed session");

    claimInto([this] { loseAnswers(); });
    closeSessions();
    tap("%dialog.button.retry");
    settle();
    expectTenMore("a lost answer and a closed session");
    expectSameStock();
  }
  void comeBack() {
    loseFocus();
    regainFocus();
    run(1);
  }
  std::vector<int32_t> takeAnswers() { return std::exchange(answers, {}); }

  std::vector<int32_t> answers;
};
ON_BOTH_PHONES(Ads);

/// For stories in which the phones don't differ.
using AdsOnAnyPhone = Ads;
ON_DEVICES(AdsOnAnyPhone, Device{"ios", "en"});

// ---- banners -------------------------------------------------------------------------------

TEST_P(Ads, BannersTakeTurnsAndStayAwayWhileHidden) {
  startAtHome({{"bannerads", ALL_BANNERS}});
  Banners::showBannerAds();
  run(50);  // Android's i-mobile is ready only for its second turn
  run(2);
  for (const std::string name :
       {"banner Five", "banner Imobile", "banner IronSource", "banner Nend", "house"}) {
    until(name, [&] { return banner() == name; });
    glimpse("banner-" + name.substr(name.find(' ') + 1));
  }

  Banners::visibleBanner(false);
  run(25);
  EXPECT_EQ(banner(), "") << "no turn comes meanwhile";
  Banners::visibleBanner(true);
  EXPECT_EQ(banner(), "banner Five") << "the turn that fell due";

  goHome();
  run(0.4);
  EXPECT_EQ(banner(), "") << "during the fade";
  until("the banner", [] { return banner() == "banner Five"; });
}

TEST_P(AdsOnAnyPhone, NoBannerCoversTheCardOfAPrize) {
  startAtHome({{"bannerads", "Nend:100"}, {"quietMissions"}});
  GachaResultDialog::show({.item = {ItemParam::KIND_RECIPE, 2, 1}, .isWorth = true}, {});
  tap("btn_share");
  run(minutes(3));
  EXPECT_EQ(banner(), "");
  goHome();
  until("the banner", [] { return banner() == "banner Nend"; });
}

using AdsOnTablet = Ads;
ON_DEVICES(AdsOnTablet, Device{"android", "ja", 768, 1024});

TEST_P(AdsOnTablet, TheTallBannerKeepsToTheStrip) {
  startAtTitle({{"bannerads", "Five:100"}});
  run(1);
  Banners::showBannerAds();
  const auto top = [] {
    return onPhone::device().screen().find("banner Five")->getBounds(nullptr).y;
  };
  EXPECT_NEAR(top(), 996, 2);
  resize(640, 1400);
  EXPECT_NEAR(top(), 1400 - 140, 2);
}

TEST_P(AdsOnAnyPhone, HouseBannersAlternateLeadToTheirPagesAndEndForTheDay) {
  startAtHome({{"bannerads", "Tallowfin:100"}});
  const int32_t fair = device.language == "ja" ? 1 : 3, egg = fair + 1;
  const auto turnTo = [&](int32_t id) {
    Banners::showTallowfinBannerNumMap.reset();
    until("the next banner", [&] {
      return Banners::showTallowfinBannerNumMap && Banners::showTallowfinBannerNumMap->count(id);
    });
  };
  passTimeUntilHour(10);
  ASSERT_EQ(banner(), "house");
  ResidentMenuUI_Yolkmote::update();  // as after new master data
  run(0.5);
  EXPECT_EQ(banner(), "house");
  turnTo(egg);
  tap("spAdBG.banner");
  EXPECT_THAT(addressInBrowser(), HasSubstr("official_" + device.language));
  turnTo(fair);
  tap("spAdBG.banner");
  run(1);
  look("page");
  goBack();
  settle();
  EXPECT_EQ(sent(Words::GENERAL_TOUCH_BANNER), 2);
  EXPECT_THAT(server.log(), HasSubstr("banner pressed " + std::to_string(fair)));
  EXPECT_THAT(server.log(), HasSubstr("banner shown " + std::to_string(egg) + ",1"));
  EXPECT_THAT(server.log(), HasSubstr("house banner chosen"));

  turnTo(fair);
  passTimeUntilHour(22);
  Banners::showTallowfinBannerNumMap.reset();
  for (int32_t second = 0; second < 16; ++second, run(1)) ASSERT_EQ(banner(), "house");
  EXPECT_FALSE(Banners::showTallowfinBannerNumMap) << "the one that is left just stays";
}

// ---- interstitials -------------------------------------------------------------------------

TEST_P(Ads, EachInterstitialComesInItsTurnAndNoneWithinTheInterval) {
  const auto shown = [] { return onPhone::views() + (opened<InterstitialUI>() ? "house" : ""); };
  const auto returnHomeTo = [&](const std::string& company) {
    order({{"interstitialads", company + ":101"}});
    restartAtHome();
    run(2);
    EXPECT_EQ(shown(), "");
    passTime(601);
    goHome();
    until("the interstitial", [&] { return !shown().empty(); });
    run(0.5);
    glimpse(company);
  };
  logInWith({{"interstitialads", "Imobile:101"}});
  onPhone::see(*this, "interstitial Imobile");
  glimpse("Imobile");
  device.phone == "android" ? pressBack() : tap("closeBtn");
  waitUntilGone("closeBtn");
  EXPECT_EQ(shown(), "");

  for (const std::string company : {"Nend", "IronSource"}) {
    returnHomeTo(company);
    EXPECT_EQ(shown(), "interstitial " + company);
    EXPECT_EQ(Engine::isSuspended(), device.phone == "android");
    onPhone::tap(*this, "close");
    EXPECT_FALSE(Engine::isSuspended());
  }

  returnHomeTo("Tallowfin");
  run(4);
  look("Tallowfin-second");
  tap("inter");
  see("topImage");
  goBack();
  waitUntilGone("topImage");
  settle();
  EXPECT_EQ(shown(), "");
  EXPECT_THAT(server.log(), HasSubstr("interstitial pressed"));
  EXPECT_THAT(server.log(), HasSubstr("interstitial shown"));
}

TEST_P(Ads, AnInterstitialWithoutAButtonMakesWayForAMessage) {
  logInWith({{"interstitialads", "Imobile:101"}});
  onPhone::see(*this, "interstitial Imobile");
  MessageDialog::show(MessageDialog::TYPE_MESSAGE, "message");
  EXPECT_EQ(onPhone::views(), "");
  passTime(601);
  InterstitialAdvertisingManager::showInterstitialAds();
  EXPECT_EQ(onPhone::views(), "") << "it doesn't come while the message is open";
  settings().setInterstitialAdsRate("Nend:101");
  until("another company's", [] {
    InterstitialAdvertisingManager::showInterstitialAds();
    return onPhone::views() == "interstitial Nend";
  });
  onPhone::tap(*this, "close");
  settings().setInterstitialAdsRate("Imobile:101");
  passTime(601);
  tap("btn0");
  until("the end of the message", [] { return !MessageDialog::isShow(); });
  InterstitialAdvertisingManager::showInterstitialAds();
  onPhone::see(*this, "interstitial Imobile");
  device.phone == "android" ? pressBack() : tap("closeBtn");
  waitUntilGone("closeBtn");
}

TEST_P(Ads, AMessageBelowAnAdvertisementIsAnsweredOnceThatIsGone) {
  const auto answerBelow = [&](const std::string& view) {
    SCOPED_TRACE(view);
    onPhone::see(*this, view);
    const auto answers = std::make_shared<int32_t>(0);
    MessageDialog::show(MessageDialog::TYPE_MESSAGE, "message", always([=] { ++*answers; }));
    resize(1136, 500);
    onPhone::tap(*this, "close");
    tap("btn0");
    until("the end of the message", [] { return !MessageDialog::isShow(); });
    EXPECT_EQ(*answers, 1);
    resize(640, 1136);
    settle();
  };
  logInWith({{"interstitialads", "IronSource:101"}, {"priorityvideoads", ""}});
  answerBelow("interstitial IronSource");
  for (const std::string company : {"Maio", "Tapjoy", "Nend", "IronSource", "Chartboost"}) {
    run(2);
    offerFilmOf(company);
    tap("btn_ok");
    answerBelow("film " + company);
    leave<VideoAdConfirmDialog>();
  }
  until("the offerwall", OfferwallAdvertisingManager::canShowOfferwall);
  OfferwallAdvertisingManager::showOfferwallAds();
  answerBelow("offerwall Tapjoy");

  offerFilmOf("Maio");
  http.delay = 1;
  tap("btn_ok");
  MessageDialog::show(MessageDialog::TYPE_MESSAGE, "a message that came before the film");
  onPhone::tap(*this, "close");
  http.delay = 0;
  tap("btn0");
  leave<VideoAdConfirmDialog>();
}

// ---- films ---------------------------------------------------------------------------------

TEST_P(Ads, AFilmEarnsItsRewardOnlyWhenItIsWatched) {
  startAtHome({{"priorityvideoads", ""}, {"bannerads", "Five:100"}});
  announce("Maio failed reason");
  announce("chartboost video error");
  for (const std::string company : {"Maio", "Tapjoy", "Nend", "IronSource", "Chartboost"}) {
    SCOPED_TRACE(company);
    run(2);
    offerFilmOf(company);
    onPhone::setTrouble(Trouble::ADS_FAIL);
    tap("btn_ok");
    run(1);
    EXPECT_EQ(onPhone::views(), "banner Five");
    onPhone::setTrouble(Trouble::ADS_FAIL, false);
    if (company != "Tapjoy") {
      tap("btn_ok");
      onPhone::tap(*this, "skip");
      run(1.5);
    }
    EXPECT_THAT(answers, IsEmpty());

    const int32_t started = sent(Words::GENERAL_STARTED_VIDEO);
    doubleTap("btn_ok");
    onPhone::see(*this, "film " + company);
    run(2);
    pressBack();
    EXPECT_EQ(onPhone::views(), "film " + company);
    EXPECT_FALSE(musicPlays());
    if (company == "Maio") glimpse("film");
    onPhone::tap(*this, "close");
    leave<VideoAdConfirmDialog>();
    run(1);
    EXPECT_THAT(takeAnswers(), ElementsAre(VideoAdConfirmDialog::RESULT_POSITIVE));
    EXPECT_EQ(sent(Words::GENERAL_STARTED_VIDEO), started + 1);
    EXPECT_TRUE(musicPlays());
    EXPECT_EQ(onPhone::views(), "banner Five");
  }
}

TEST_P(Ads, TheFilmsAtHomePayUntilTheDayIsOver) {
  startAtHome({{"quietMissions"}});
  const int32_t money = player().getMoney();
  tap("leftButton.ArrowButton");
  tap("movieButton.button");
  arriveAt<VideoAdConfirmDialog>();
  run(2);
  look("rewards");
  for (int32_t rest = 4; rest > 0; --rest) {
    read(uiText("videoAdConfirm.zadevov.rest", rest));
    onPhone::watchFilm(*this);
    until("the next offer, or none", [&] {
      if (canTouch() && !opened<VideoAdConfirmDialog>() && !opened<VideoAdWaitingDialog>())
        pressBack();  // on what was won
      return UserDataWrapper::videoAdPart().getRestNum() < rest && canTouch() &&
             (opened<VideoAdConfirmDialog>() || opened<VideoAdWaitingDialog>());
    });
  }
  read(uiText("videoAdWaiting.desc", 17));
  look("waiting");
  tap("btn_back");
  restartAtHome();
  EXPECT_EQ(player().getMoney(), money + 900);
  // They are back before the hour at which he came yesterday.
  passTime(days(1) - minutes(30));
  tap("leftButton.ArrowButton");
  tap("movieButton.button");
  read(uiText("videoAdConfirm.zadevov.rest", 4));
}

TEST_P(AdsOnAnyPhone, ThePriorityNetworkComesOnceADay) {
  startAtHome({{"videoads", "Maio:101,Tapjoy:1"}});
  for (const std::string company : {"Tapjoy", "Maio"}) {
    run(2);
    offerFilm();
    if (company == "Tapjoy") look("offer");
    tap("btn_ok");
    onPhone::see(*this, "film " + company);
    window().setOrientation("rotatedLeft");
    onPhone::tap(*this, "close");
    leave<VideoAdConfirmDialog>();
    run(1);
    if (company == "Maio") window().setOrientation("rotatedRight");
    EXPECT_EQ(window().orientation(), "default");
  }
}

TEST_P(Ads, WithoutAdsTheHouseFilmsPlay) {
  startAtHome({{"bannerads", "Tallowfin:100"}});
  onPhone::setTrouble(Trouble::NO_ADS);
  announce("Maio failed reason");
  announce("chartboost video error");
  watchHouseFilm(1);
  run(3);
  pressBack();
  glimpse("portrait");
  EXPECT_EQ(banner(), "");
  tap("portraitLinkButton");
  EXPECT_THAT(addressInBrowser(), HasSubstr(device.phone == "ios" ? "appstore" : "googleplay"));
  look("portrait-card");
  tap("closeButton");
  leave<VideoAdConfirmDialog>();

  watchHouseFilm(2);
  EXPECT_TRUE(runtime::folders().cache.exists("rsrc/movie/movie-2.mp4"));
  run(3);
  glimpse("landscape");
  see("closeButton");
  look("landscape-card");
  EXPECT_FALSE(shows("landscapeLinkButton"));
  tap("closeButton");
  leave<VideoAdConfirmDialog>();
  EXPECT_THAT(takeAnswers(), ElementsAre(0, 0));

  if (device.language == "ja") {
    watchHouseFilm(3);
    run(3);
    glimpse("without-card");
  } else {
    rule().promotionVideoIdAndRatio = {{{3, 1}}};
    offerFilm();
    tap("btn_ok");
    read("advertising.video.error1");
    goBack();
    tap("btn_cancel");
  }
  leave<VideoAdConfirmDialog>();
  EXPECT_THAT(takeAnswers(), ElementsAre(device.language == "ja" ? 0 : 1));
  EXPECT_TRUE(musicPlays());
  EXPECT_EQ(banner(), "house");
}

TEST_P(AdsOnAnyPhone, NobodyDeclinesAnOfferThatHeDoesNotSeeYet) {
  startAtHome({{"quietMissions"}});
  settle();
  loseAnswers();
  VideoAdConfirmDialog::show(VideoAdConfirmDialog::TYPE_OTHER, "", "", "", {});
  run(1);
  EXPECT_TRUE(LoadingDialog::isShown());
  pressBack();
  tap("btn_cancel");
  leave<VideoAdConfirmDialog>();
}

TEST_P(AdsOnAnyPhone, NoFilmOutlivesItsOffer) {
  startAtHome({{"priorityvideoads", ""}});
  run(2);
  offerFilmOf("Nend");
  loseAnswers(1);
  tap("btn_ok");
  onPhone::tap(*this, "skip");
  EXPECT_EQ(sent(Words::GENERAL_STARTED_VIDEO), 1);
  run(1.5);
  goHome();
  leave<VideoAdConfirmDialog>();
  run(1);
  EXPECT_TRUE(musicPlays());

  offerFilm();
  http.delay = 2;
  tap("btn_ok");
  Engine::recoverScene();
  http.delay = 0;
  arriveAt<TitleScene>();
  run(4);
  EXPECT_EQ(onPhone::views(), "");
  EXPECT_TRUE(musicPlays());

  logIn();
  arriveAt<HomeScene>();
  onPhone::setTrouble(Trouble::NO_ADS);
  watchHouseFilm(1);
  Engine::recoverScene();
  arriveAt<TitleScene>();
  run(6);
  EXPECT_FALSE(opened<MovieDialog>());
  EXPECT_TRUE(musicPlays());
  EXPECT_THAT(answers, IsEmpty());
}

// ---- the offerwall -------------------------------------------------------------------------

TEST_P(Ads, OfferwallPointsBecomeMetalOnce) {
  startAtHome();
  const int32_t before = player().getMetal();
  CookingRetryDialog::show(before + 10, {});
  see("shortage");
  earnTenPoints();
  comeBack();
  EXPECT_EQ(player().getMetal(), before + 10);
  reach("btn_ok");
  EXPECT_FALSE(shows("shortage"));

  onPhone::setTrouble(Trouble::ADS_FAIL);
  earnTenPoints();
  comeBack();
  EXPECT_EQ(player().getMetal(), before + 10);
  restartAtHome();
  run(2);
  comeBack();
  comeBack();
  EXPECT_EQ(player().getMetal(), before + 20);
}

TEST_P(AdsOnAnyPhone, WhoStillLacksMetalCanGoBackToTheOfferwall) {
  startAtHome();
  until("the offerwall", OfferwallAdvertisingManager::canShowOfferwall);
  CookingRetryDialog::show(player().getMetal() + 100, {});
  for (int32_t visit = 0; visit < 2; ++visit) {
    tap("offerwallButton");
    onPhone::tap(*this, "task");
    onPhone::tap(*this, "close");
    run(1);
  }
}

TEST_P(Ads, OfferwallPointsArePaidOnceWhateverEndsTheirClaim) {
  startAtHome();
  expectPaidOnceWhateverEndsTheClaim();
}

TEST_P(AdsOnAnyPhone, OfferwallPointsOutlastAServerThatDoesNotPay) {
  startAtHome();
  const int32_t before = player().getMetal();
  announce("error response");
  order({{"refuse", Words::GENERAL_GET_OFFERWALL_REWARD}});
  earnTenPoints();
  comeBack();
  restartAtHome();
  EXPECT_EQ(player().getMetal(), before);
  order({{"refuse", -1}});

  for (int32_t inVain = 0; inVain < 3; ++inVain) {
    loseClaim([this] { stopServer(); });
    inVain == 0 ? comeBack() : logIn();
    tap("%dialog.button.totitle");
    server.start();
    settle();
  }
  logIn();
  arriveAt<HomeScene>();
  EXPECT_EQ(player().getMetal(), before) << "a claim that finds no answer would end here again";
  restartAtHome();
  EXPECT_EQ(player().getMetal(), before + 10);
}

TEST_P(AdsOnAnyPhone, TheGameStaysInactiveUnderAViewWhateverItsWindowDoes) {
  startAtHome();
  until("the offerwall", OfferwallAdvertisingManager::canShowOfferwall);
  OfferwallAdvertisingManager::showOfferwallAds();
  comeBack();
  EXPECT_TRUE(Engine::isSuspended());
  loseFocus();
  pressBack();
  run(0.5);
  EXPECT_EQ(onPhone::views(), "");
  EXPECT_TRUE(Engine::isSuspended());
  regainFocus();
  run(0.5);
  EXPECT_FALSE(Engine::isSuspended());
}

// ---- costs ---------------------------------------------------------------------------------

/// Nothing on it moves.
class StillScene : public BaseScene {
 public:
  StillScene() : BaseScene(TYPE_COVER_ALL) {}
  void addedToContainer() override { showResidentMenuUI(MenuConstants::VISIBLE_ON_LOWER_SPRITE); }
};

using AdsOnScreen = Ads;
ON_DEVICES(AdsOnScreen,
           Device{.phone = "ios", .width = 320, .height = 568, .drawsEveryFrame = true});

TEST_P(AdsOnScreen, BannersCostNoFramesAndHouseAdsLeaveNoTextures) {
  startAtTitle({{"bannerads", ALL_BANNERS}});
  Engine::switchScene(std::make_shared<StillScene>());
  arriveAt<StillScene>();
  Banners::showBannerAds();
  for (const std::string name :
       {"banner Five", "banner Imobile", "banner IronSource", "banner Nend", "house"}) {
    until(name, [&] { return banner() == name; });
    run(1);
    const int32_t drawn = quorral::Display::current().numFramesDrawn();
    run(3);
    EXPECT_EQ(quorral::Display::current().numFramesDrawn(), drawn) << name;
  }

  DataStorage::getLocalData()->setBannerAdsRate("Imobile:0,Nend:0,Five:0,IronSource:0,Tallowfin:0");
  const auto showBoth = [&] {
    InterstitialUI::show(GameSetting::def().interTable.at(1), {});
    tap("closeBtn");
    MovieDialog::show(1);
    arriveAt<MovieDialog>();
    for (int32_t second = 0; second < 7; ++second) passTime(1);
    tap("closeButton");
    leave<MovieDialog>();
    run(0.2);
    return quorral::Texture::liveCount();
  };
  const int32_t textures = showBoth();  // with what the caches keep
  showBoth();
  EXPECT_EQ(showBoth(), textures) << quorral::Texture::liveList();
}

TEST_P(Ads, ADamagedFilmComesAnewTheNextTime) {
  startAtHome();
  runtime::folders().cache.write("rsrc/movie/movie-2.mp4", runtime::Bytes(5000, 1));
  for (const bool plays : {false, true}) {
    MovieDialog::show(2);
    arriveAt<MovieDialog>();
    run(3);
    EXPECT_EQ(shows("timer"), plays);
    for (int32_t second = 0; second < 35; ++second) passTime(1);
    tap("closeButton");
    leave<MovieDialog>();
  }
}

// ---- elsewhere -----------------------------------------------------------------------------

TEST_P(AdsOnAnyPhone, AbroadThereAreOnlyTheHouseBannerAndIronSource) {
  logInWith({{"country", 2}, {"bannerads", ALL_BANNERS}, {"interstitialads", ALL_INTERSTITIALS}});
  onPhone::see(*this, "interstitial IronSource");
  onPhone::tap(*this, "close");
  run(12);
  EXPECT_EQ(banner(), "house");
  EXPECT_FALSE(player().isEnabledOfferwall());
  offerFilm();
  tap("btn_ok");
  onPhone::see(*this, "film IronSource");
  onPhone::tap(*this, "close");
  leave<VideoAdConfirmDialog>();
  EXPECT_THAT(answers, ElementsAre(0));

  const int32_t before = player().getMetal();
  earnTenPoints();
  comeBack();
  EXPECT_EQ(player().getMetal(), before + 10);
  expectPaidOnceWhateverEndsTheClaim();
}

using AdsWithoutPhone = Ads;
ON_DEVICES(AdsWithoutPhone, Device{"none", "en"});

TEST_P(AdsWithoutPhone, OnlyTheHouseAdvertises) {
  logInWith({{"bannerads", ALL_BANNERS}, {"interstitialads", ALL_INTERSTITIALS}});
  tap("closeBtn");
  leave<InterstitialUI>();
  run(12);
  EXPECT_EQ(banner(), "house");
  OfferwallAdvertisingManager::showOfferwallAds();
  read("offerwall.tapjoy.error1");
  goBack();
  settle();

  // A film whose file is no film holds nobody up, and pays.
  runtime::folders().cache.write("rsrc/movie/movie-2.mp4", {1, 2, 3});
  rule().promotionVideoIdAndRatio = {{{2, 1}}};
  announce("Video advertisement was exhausted");
  offerFilm();
  tap("btn_ok");
  tap("closeButton");
  leave<VideoAdConfirmDialog>();
  EXPECT_THAT(answers, ElementsAre(0));
}

}  // namespace
