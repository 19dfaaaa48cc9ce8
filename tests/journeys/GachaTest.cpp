#include "data/compati/TuvServletConstants.h"
#include "data/player/UserDataWrapper.h"
#include "journeys/Journey.h"
#include "journeys/harness/OnPhone.h"
#include "net/PacketUtil.h"
#include "scene/gacha/GachaActionDialog.h"
#include "scene/gacha/GachaMultiResultDialog.h"
#include "scene/gacha/GachaResultDialog.h"
#include "scene/gacha/GachaScene_Yolkmote.h"

using namespace yolkmote;
using Words = TuvServletConstants;

namespace {

constexpr int32_t MONEY = 0, METAL = 1, USEFUL = 8, TICKET = 8;

class Gacha : public Journeys {
 protected:
  void enter() {
    tap("gachaButton");
    arriveAt<GachaScene_Yolkmote>();
  }
  void turnTo(const char* arrow) {
    tap(std::string(arrow) + ".ArrowButton");
    see("detailButton");
  }
  void crank() {
    see("hint");
    tapAt(320, 600);
  }
  /// From the machine back to the panel, as fast as can be.
  void skipDraw() {
    crank();
    tap("skipButton");
    run(0.4);
    if (opened<GachaMultiResultDialog>()) {
      tap("skipButton");
      tap("btn_back");
    } else {
      tap("okButton");
    }
    leave<GachaActionDialog>();
    run(0.3);
  }
  void confirm(const char* button) {
    see("btn_back");
    tap(std::string("dialogSprite.") + button + ".button");
  }
};
ON_BOTH_PHONES(Gacha);

TEST_P(Gacha, FreeTicketAndMetalDrawsAreWatchedToTheirEnds) {
  // The recipe twice: the second time it is a duplicate.
  startAtTitle({{"step", 7},
                {"rank", 4},
                {"quietCampaigns"},
                {"notices", 2},
                {"noFilmDraws"},
                {"hold", {USEFUL, TICKET, 3}},
                {"hold", {METAL, 0, 49}},
                {"chance", "prize:0,prize:0,prize:9000,prize:1000"},
                {"quietMissions"}});
  logIn();
  enter();
  look("free");
  tap("detailButton");
  look("lineup");
  EXPECT_FALSE(shows("check")) << "he has the note, but not the machine's recipe in it";
  tap("btn_back");
  tap("playButton0.button");
  see("hint");
  pressAt(320, 600);
  run(1.5);
  glimpse("cranking");
  release();
  run(0.3);
  glimpse("egg");
  run(1.5);
  glimpse("car");
  run(2.6);
  glimpse("big-egg");
  arriveAt<GachaResultDialog>();
  look("recipe");
  EXPECT_TRUE(shows("detailButton") && shows("btn_share"));
  for (const char* card : {"detailButton", "btn_share"}) {
    tap(std::string("GachaResultDialog.") + card);
    run(1);
    look(card);
    goBack();
    run(1);
  }
  tap("okButton");
  leave<GachaResultDialog>();
  look("paid");

  tap("playButton0.button");
  look("confirm-tickets");
  confirm("playButton1");
  crank();
  see("skipButton");
  tapAt(320, 600);
  tapAt(320, 600);
  see("duplicateGroup");
  look("converted");
  tap("okButton");
  leave<GachaResultDialog>();
  arriveAt<GachaResultDialog>();
  look("common");
  goBack();
  leave<GachaResultDialog>();
  tap("skipButton");
  look("three");
  tap("btn_back");
  leave<GachaMultiResultDialog>();
  EXPECT_EQ(player().getNumItem(USEFUL, TICKET), 0);

  tap("playButton1.button");
  loseAnswers(2);
  doubleTap("dialogSprite.playButton0.button");
  tap("%dialog.button.retry");
  crank();
  tap("skipButton");
  arriveAt<GachaMultiResultDialog>();
  run(0.45);
  glimpse("hatching");
  arriveAt<GachaResultDialog>();
  tap("skipButton");
  leave<GachaResultDialog>();
  look("ten");
  goBack();
  leave<GachaMultiResultDialog>();
  EXPECT_EQ(sent(Words::GACHA_PLAY), 2);

  order({{"noFilmDraws"}});
  tap("playButton1.button");
  read("%lessMetal.title");
  look("too-little-metal");
  tap("chargeButton");
  tap(row("×50"), "buyButton");
  tap("btn0");
  read("setitem.buy.msg");
  goBack();
  settle();
  goBack();
  see("playButton0.ticketBalloon");
}

TEST_P(Gacha, MoneyDrawsHaveADailyLimit) {
  startAtHome({{"noFilmDraws"}, {"hold", {MONEY, 0, 5100}}, {"quietMissions"}});
  enter();
  const std::string first = textOf("infoSprite.name");
  swipe("bg", 240);
  run(0.4);
  glimpse("turning");
  see("detailButton");
  look("money");
  tap("playButton0.button");
  look("confirm-money");
  confirm("playButton1");
  skipDraw();
  EXPECT_EQ(player().getMoney(), 100);
  EXPECT_FALSE(isEnabled("playButton0.button"));
  look("limit");

  turnTo("rightButton");
  look("stickers");
  tap("playButton0.button");
  look("too-little-money");
  tap("chargeButton");
  read("%shop.money.title");
  goBack();
  turnTo("rightButton");
  EXPECT_EQ(textOf("infoSprite.name"), first);

  quit();
  passTime(days(1));
  order({{"noFilmDraws"}});
  restartAtHome();
  enter();
  turnTo("leftButton");
  turnTo("leftButton");
  EXPECT_TRUE(shows("playButton0.limitBalloon") && isEnabled("playButton0.button"));
}

TEST_P(Gacha, PastMidnightHePaysForWhatHisScreenOffers) {
  constexpr int32_t POCKET_MONEY = 2, ALL = 1;
  startAtTitle({{"veteran"}, {"noFilmDraws"}, {"hold", {MONEY, 0, 4000}}, {"quietMissions"}});
  ask("phone", PacketUtil::createWithInt(Words::GACHA_PLAY, {POCKET_MONEY, 0, ALL}));
  order({{"hold", {MONEY, 0, 6000}}});
  passTimeUntilHour(23);
  logIn();
  enter();
  turnTo("rightButton");
  tap("playButton0.button");
  see("btn_back");
  look("the-last-two");
  passTime(hours(1));
  confirm("playButton1");
  skipDraw();
  EXPECT_EQ(player().getMoney(), 5000);
  EXPECT_FALSE(isEnabled("playButton0.button"));

  goBack();
  enter();
  tap("btn_cancel");
  leave<GachaActionDialog>();
  turnTo("rightButton");
  tap("playButton0.button");
  confirm("playButton1");
  skipDraw();
  EXPECT_EQ(player().getMoney(), 0);
  expectSameStock();
}

TEST_P(Gacha, FilmsPayForTheEntryDrawAndOneMore) {
  startAtHome({{"chance", "onceMore:1"}, {"quietMissions"}});
  run(2);
  enter();
  tap("btn_cancel");
  leave<GachaActionDialog>();
  tap("playButton0.button");
  crank();
  tap("skipButton");
  tap("okButton");
  onPhone::watchFilm(*this);
  skipDraw();
  EXPECT_EQ(sent(Words::GACHA_PLAY_ONCE_MORE), 1);
  EXPECT_EQ(sent(Words::GACHA_PLAY_ENTRY), 0);

  goBack();
  enter();
  onPhone::watchFilm(*this);
  skipDraw();
  EXPECT_EQ(sent(Words::GACHA_PLAY_ENTRY), 1);
  goBack();
  enter();
  EXPECT_FALSE(opened<GachaActionDialog>());
}

class Eggs : public Gacha {};
ON_DEVICES(Eggs, Device{"ios", "en"});

TEST_P(Eggs, MoreThanThereAreNestsHatchInRounds) {
  startAtHome({{"noFilmDraws"}, {"quietMissions"}});
  enter();
  int32_t ends = 0;
  pressAt(320, 600);
  frame();
  GachaActionDialog::show(1, GachaDraws(12, {.item = {USEFUL, TICKET, 1}}),
                          always([&] { ++ends; }));
  see("hint");
  release();
  goBack();
  run(1);
  EXPECT_TRUE(shows("hint")) << "neither a finger that was down before nor the back key counts";
  crank();
  tap("skipButton");
  arriveAt<GachaMultiResultDialog>();
  tap("skipButton");
  tap("%gachaResult.button.next");
  tap("okButton");
  leave<GachaResultDialog>();
  pressBack();
  leave<GachaMultiResultDialog>();
  run(1);
  EXPECT_FALSE(opened<GachaResultDialog>()) << "the last egg was still hatching";
  EXPECT_EQ(ends, 1);
  see("detailButton");
}

}  // namespace
