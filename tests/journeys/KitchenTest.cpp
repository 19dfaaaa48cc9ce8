#include <numbers>

#include "data/compati/TuvServletConstants.h"
#include "data/player/UsefulPart.h"
#include "data/player/WantedPart.h"
#include "engine/LoadingDialog.h"
#include "engine/resources/TextureCollector.h"
#include "engine/sound/SoundManager.h"
#include "journeys/Journey.h"
#include "journeys/harness/Obliging.h"
#include "journeys/harness/OnPhone.h"
#include "net/HttpConnector.h"
#include "scene/collection/AcquiredRecipeNoteDialog.h"
#include "scene/collection/YolkmoteShortageDialog.h"
#include "scene/home/HomeScene.h"
#include "scene/info/LevelUpDialog.h"
#include "scene/kitchen/CookingScene.h"
#include "scene/kitchen/KitchenWords.h"
#include "scene/kitchen/roulette/CookingResultDialog.h"
#include "scene/kitchen/roulette/MetalOffers.h"
#include "scene/kitchen/roulette/RouletteDialog.h"
#include "support/Pictures.h"
#include "ui/dialogs/LocalMessageDialog.h"
#include "ui/guide/GuideTalkPanel.h"
#include "ui/share/YolkmoteShareDialog.h"

using namespace yolkmote;
using namespace yolkmote::kitchen;

namespace {

constexpr int32_t BOARD = 0, PAN = 1, POT = 2, OVEN = 3, STALL = 4;
/// The board's first dish: 85 points of success, 10 of happening, 5 of failure.
constexpr int32_t SUNNY = 6;
constexpr int32_t SUCCESS = 0, HAPPENING = 1, FAILURE = 2;
constexpr int32_t MONEY = ItemParam::KIND_MONEY, METAL = ItemParam::KIND_FREE_METAL,
                  CREATURE = ItemParam::KIND_YOLKMOTE;

int32_t stock(int32_t usefulId) {
  return UserDataWrapper::usefulPart().getNumUseful(usefulId);
}

template <class Base>
class Cook : public Base {
 protected:
  void enter(int32_t type) {
    this->template arriveAt<HomeScene>();
    this->settle();
    if (player().lastHomeScrollPositionIsRight()) this->tap("leftButton.ArrowButton");
    this->tap("kitchenware" + std::to_string(type) + ".button");
    this->template arriveAt<CookingScene>();
  }
  void openNote(int32_t id) { this->tap(this->read(GameSetting::getRecipeNote(id)->name)); }
  void openRecipe(int32_t id) {
    this->settle();
    this->run(0.5);
    this->tap(this->read(GameSetting::getYolkmote(id)->name));
  }
  void openRoulette(int32_t type = BOARD) {
    enter(type);
    this->tap("kitchenwareButton");
  }
  void startNeedle() {
    this->see("tapStart");
    this->tapAt(320, 610);
  }
  /// Stops it within two points behind that one.
  void spinTo(int32_t points, double answerSeconds = 0) {
    startNeedle();
    this->see("tapStop");
    this->until("the needle", [&] { return needleAt() >= points && needleAt() < points + 2; });
    this->http.delay = answerSeconds;
    this->tapAt(320, 610);
    this->http.delay = 0;
  }
  static double needleAt() {
    const double turns =
        Base::template opened<RouletteDialog>()->part("target")->rotation() / 2 / std::numbers::pi;
    return 100 * (turns - std::floor(turns));
  }
  /// Whatever presents itself on the way there.
  void dismissUntil(const std::string& name) {
    this->goBackUntil(name, [&] { return this->shows(name); });
  }
  void takeResult(bool place = false) {
    this->template arriveAt<CookingResultDialog>();
    dismissUntil("%cookingPlaceConfirm.title");
    this->tap(place ? "btn0" : "btn1");
    this->template leave<RouletteDialog>();
  }
  /// Whether any effect is heard within a second.
  bool sounds() {
    SoundManager::setMusicVolume(0);
    this->run(0.5);
    return this->hear(1) > 0.001;
  }
};

using Cooking = Cook<Journeys>;
using Kitchen = Cook<Journey>;
ON_BOTH_PHONES(Cooking);

TEST_P(Cooking, FromTheRecipeToTheRoom) {
  startAtHome({{"rank", 1},
               {"chance", "offset:0,slip:4,extraCreature:1,cookingBonus:1"},
               {"quietMissions"}});
  enter(BOARD);
  look("notes");
  openNote(1);
  look("recipes");
  openRecipe(SUNNY);
  look("confirm");
  const int32_t money = player().getMoney();
  loseAnswers();
  doubleTap("btn_cooking");
  see("hurryButton");
  EXPECT_EQ(player().getMoney(), money - GameSetting::getYolkmote(SUNNY)->cost);
  run(1.2);
  look("countdown");

  restartAtHome();
  enter(BOARD);
  EXPECT_LT(textOf("cookingSprite.time"), "00:00:55");
  passTime(minutes(1));
  waitUntilGone("hurryButton");
  look("done");
  doubleTap("kitchenwareButton");
  see("tapStart");
  look("roulette");
  spinTo(40);
  until("the stop", [this] { return sent(Words::COOKING_COMPLETE) == 1; });
  loseAnswers();
  arriveAt<CookingResultDialog>();
  look("result");
  EXPECT_TRUE(shows("extraYolkmoteGroup") && shows("dialogSprite.new"));
  tap("btn_share");
  arriveAt<YolkmoteShareDialog>();
  goBack();
  leave<YolkmoteShareDialog>();
  tapAt(320, 400);
  arriveAt<LevelUpDialog>();
  dismissUntil("%cookingPlaceConfirm.title");
  look("place");
  doubleTap("btn0");
  leave<RouletteDialog>();
  expectSameStock();

  restartAtHome();
  EXPECT_EQ(player().getPlacedYolkmoteId(), SUNNY);
  EXPECT_EQ(creatures().getNumYolkmote(SUNNY), 2);
  EXPECT_EQ(player().getRank(), 2);
  EXPECT_EQ(sent(Words::COOKING_FINISH), 1);
}

TEST_F(Kitchen, TheFirstCookingIsGuided) {
  startAtTitle({{"step", 4}});
  logIn();
  const auto guideWaits = [this](const std::string& picture) {
    until("the guide's pause", [this] {
      const auto guide = Engine::getGuideTalkPanel();
      if (!guide || !canTouch()) return false;
      if (!guide->isInterrupted()) tapAt(6, 500);
      return guide->isInterrupted();
    });
    if (shows("metal.plus")) tap(see("metal.plus"));
    run(0.6);
    glimpse(picture);
    pressBack();
    for (const char* off : {"btnR", "btn_share", "happeningButton"})
      EXPECT_FALSE(shows(off)) << off;
  };
  guideWaits("wall");
  tap("kitchenware0.button");
  read(GameSetting::getGuideText("guideTalk.4.1"));
  guideWaits("notes");
  openNote(1);
  read(GameSetting::getGuideText("guideTalk.4.2"));
  guideWaits("recipes");
  openRecipe(SUNNY);
  read(GameSetting::getGuideText("guideTalk.4.3"));
  guideWaits("confirm");
  const int32_t metal = player().getMetal();
  tap("btn_cooking");
  read(GameSetting::getGuideText("guideTalk.4.4"));
  guideWaits("done");
  tap("kitchenwareButton");
  read(GameSetting::getGuideText("guideTalk.4.7"));
  guideWaits("roulette");
  EXPECT_FALSE(isEnabled("usefulButton"));
  startNeedle();
  read(GameSetting::getGuideText("guideTalk.4.8"));
  glimpse("result");
  until("the level", [this] {
    if (canTouch()) tapAt(6, 500);
    return !Engine::getGuideTalkPanel() && !Engine::isTopScene(opened<CookingResultDialog>().get());
  });
  dismissUntil("%cookingPlaceConfirm.title");
  look("place");
  tap("btn0");
  leave<CookingScene>();
  EXPECT_EQ(player().getTutorialProgress(), 5);
  EXPECT_EQ(player().getPlacedYolkmoteId(), SUNNY);
  EXPECT_EQ(player().getMetal(), metal);
}

struct Spin {
  const char* name;
  int32_t offset, slip, stop;
  int32_t booster, assist;  ///< useful items, or 0
  int32_t result;
  int32_t waited = 1;  ///< seconds
};
void PrintTo(const Spin& spin, std::ostream* out) {
  *out << spin.name;
}
class KitchenSpins : public Cook<Journey>, public testing::WithParamInterface<Spin> {};
INSTANTIATE_TEST_SUITE_P(
    , KitchenSpins,
    testing::Values(Spin{"SlipsIntoFailure", 60, 8, 48, 0, 0, FAILURE},
                    Spin{"AFriendWidensTheHappening", 30, 0, 26, 0, 4, HAPPENING},
                    Spin{"OwnBoosterOverridesTheFriends", 30, 3, 20, 3, 4, SUCCESS},
                    Spin{"Burnt", 10, 5, 42, 0, 0, FAILURE, 6 * 86400}),
    testing::PrintToStringParamName());

TEST_P(KitchenSpins, TheNeedleRestsOnTheColourOfTheAnswer) {
  const Spin& spin = GetParam();
  startAtHome({{"cooking", {SUNNY, 100}}, {"quietMissions"}});
  if (spin.assist) order({{"assisted", {0, BOARD, spin.assist}}});
  order({{"chance", StringUtil::format("offset:%1,slip:%2", spin.offset, spin.slip)}});
  passTime(100 + spin.waited);
  openRoulette();
  if (spin.waited > 1) tap("btn_back");
  if (spin.booster) {
    tap("usefulButton");
    tap(row(GameSetting::getUseful(spin.booster)->name), "button");
    look("boosters");
    tap("btn_tab1");
    look("assist");
    goBack();
    see("tapStart");
    run(2);
  }
  startNeedle();
  see("tapStop");
  tap("cancelButton");
  order({{"chance", "slip:" + std::to_string(spin.slip)}});
  spinTo(spin.stop, 12);
  http.delay = 12;
  until("its rest",
        [last = -1.0]() mutable { return std::exchange(last, needleAt()) == needleAt(); });
  http.delay = 0;
  const auto picture = takePicture(std::string("KitchenSpins-") + spin.name);
  const double angle = needleAt() / 50 * std::numbers::pi;
  const double pixels = quorral::Display::current().pixelsPerPoint();
  const uint32_t colour =
      picture->pixel((Engine::sceneX() + 320 + 208 * std::sin(angle)) * pixels,
                     (Engine::sceneY() + 610 - 208 * std::cos(angle)) * pixels) &
      0xFFFFFF;
  EXPECT_NEAR(needleAt(), spin.stop + spin.slip + 1, 1.5);
  EXPECT_EQ(colour, (std::array{0xFFDD51u, 0x96C9FFu, 0x929292u}[spin.result]));

  if (spin.result != SUCCESS && spin.waited == 1) tap("btn_cancel");  // black has no retry
  arriveAt<CookingResultDialog>();
  look(std::string("result-") + spin.name);
  EXPECT_TRUE(says(GameSetting::getYolkmote(std::array{SUNNY, 9, 5}[spin.result])->name));
  takeResult();
}

TEST_P(Cooking, IsHurriedOrCalledOff) {
  startAtHome({{"cooking", {10, 3 * 3600}},
               {"cooking", {13, 1800}},
               {"cooking", {2, 600}},
               {"hold", {METAL, 0, 4}},
               {"quietMissions"}});
  enter(OVEN);
  tap("hurryButton");
  look("select");
  tap("metalButton");
  EXPECT_EQ(textOf("metal"), "4");
  tap("rightButton");
  look("metal");
  EXPECT_FALSE(isEnabled("useButton"));
  for (int32_t i = 0; i < 2; ++i) tap("leftButton");
  doubleTap("useButton");
  tap("hurryButton");
  EXPECT_EQ(player().getMetal(), 1);
  tap("goldButton");
  tap("useButton");
  read("hurryUpConfirm.useful.outOfTerm");
  goBack();
  goBack();
  tap("hurryButton");
  tap("silverButton");
  look("item");
  tap("useButton");
  reach("hurryButton");
  EXPECT_NEAR(slots().getRestCookingTime(OVEN), minutes(90) - 30, 30);

  tap("btnR.ArrowButton");
  look("stall");
  tap("hurryButton");
  tap("goldButton");
  tap("useButton");
  reach("kitchenwareButton");
  EXPECT_EQ(stock(62) + stock(63), 8);

  swipe("dialog.bg", -400);
  read("cooking.recipeNote.grade");
  tap("btnR.ArrowButton");
  look("pan");
  const int32_t money = player().getMoney();
  tap("cancelButton");
  look("cancel");
  tap("btn0");
  read("cooking.cancel.desc");
  EXPECT_EQ(player().getMoney(), money + GameSetting::getYolkmote(2)->cost);
}

TEST_F(Kitchen, ADishThatIsGoneLeavesTheBook) {
  startAtHome({{"cooking", {2, 600}}, {"quietMissions"}});
  enter(PAN);
  see("hurryButton");
  ask("phone", PacketUtil::createWithInt(Words::COOKING_CANCEL, PAN));
  closeSessions();
  HttpConnector::main().sendRequest(PacketUtil::create(Words::GENERAL_PING));
  read("cooking.recipeNote.grade");
  EXPECT_FALSE(shows("hurryButton"));
}

TEST_F(Kitchen, AStoppedDishLeavesTheShelfOfItsOwnKitchenware) {
  startAtHome({{"give", {ItemParam::KIND_KITCHENWARE, 6, 1}},
               {"cooking", {10, 3 * 3600}},
               {"quietMissions"}});
  enter(PAN);
  tap("tab1.button");
  read(uiText("cooking.recipeNote.grade", 2));
  goBack();
  leave<CookingScene>();
  enter(OVEN);
  tap("cancelButton");
  tap("btn0");
  read("cooking.cancel.desc");
  goBack();
  look("stopped");
  openNote(4);
}

TEST_F(Kitchen, HastyPagingNeverShowsTheEmptyStage) {
  device.width = 160;
  device.height = 284;
  startAtHome({{"cooking", {10, 3 * 3600}}, {"cooking", {13, 1800}}, {"cooking", {2, 600}}});
  enter(OVEN);
  const uint32_t stage = 0xFF000000 | quorral::Display::current().stage().color();
  for (const char* arrow : {"btnR.ArrowButton", "btnL.ArrowButton"}) {
    const Object button = reach(arrow);
    for (int32_t i = 0; i < 40; ++i) {
      i % 2 ? release() : press(button);
      frame();
      const auto picture = quorral::Display::current().screenshot();
      ASSERT_NE(picture->pixel(80, 142), stage) << arrow << " after " << i << " frames";
    }
  }
}

TEST_F(Kitchen, WhatIsAskedTooLateTakesNothing) {
  startAtHome({{"quietMissions"}});
  const int32_t metal = player().getMetal(), items = stock(63);
  for (const auto& [first, second, last] : {std::array{"hurryButton", "metalButton", "useButton"},
                                            {"hurryButton", "silverButton", "useButton"},
                                            {"cancelButton", "", "btn0"}}) {
    order({{"cooking", {7, 300}}});
    enter(POT);
    tap(first);
    if (*second) tap(second);
    reach(last);
    passTime(300);
    tap(last);
    read("cooking.cancel.completed.desc");
    dismissUntil("kitchenware0");
    leave<CookingScene>();
  }
  EXPECT_EQ(player().getMetal(), metal);
  EXPECT_EQ(stock(63), items);
  EXPECT_TRUE(slots().finishedCooking(POT));
}

TEST_P(Cooking, ABurntDishIsRepairedAndBadSpinsAreTriedAgain) {
  startAtHome({{"cooking", {SUNNY, -6 * 86400}},
               {"hold", {METAL, 0, 7}},
               {"chance", "offset:0,offset:50,offset:20,slip:0,slip:0,slip:0"},
               {"quietMissions"}});
  enter(BOARD);
  look("burnt");
  tap("kitchenwareButton");
  read("%cookingRepair.title");
  look("repair");
  doubleTap("useButton");
  reach("usefulButton");
  spinTo(90);
  onPhone::watchFilm(*this);
  spinTo(46);
  reach("btn_ok");
  look("retry");
  loseAnswers();
  doubleTap("btn_ok");
  spinTo(16);
  see("chargeButton");
  look("short");
  EXPECT_FALSE(isEnabled("btn_ok"));
  EXPECT_EQ(player().getMetal(), 1);
  tap("chargeButton");
  tap(row("×21"), "buyButton");
  tap("btn0");
  read("setitem.buy.msg");
  goBackUntil("the offer", [] { return Engine::isTopScene(opened<CookingRetryDialog>().get()); });
  reach("btn_ok");
  EXPECT_FALSE(shows("shortage"));
  tap("btn_cancel");
  takeResult();
  EXPECT_TRUE(creatures().isCookedFailure(SUNNY));
}

TEST_P(Cooking, TheBookIsLeafedThroughAndARecipeUnlocked) {
  startAtHome({{"give", {ItemParam::KIND_KITCHENWARE, 6, 1}},
               {"hold", {CREATURE, 2, 1}},
               {"give", {CREATURE, 8, 1}},  // but not its recipe
               {"notice", {13, 1}},
               {"quietMissions"}});
  enter(POT);
  openNote(3);
  look("locked");
  openRecipe(8);
  read("%lockedRecipe.title");
  goBack();
  tap("happeningButton");
  read("%happeningDetail.title");
  goBack();
  goBack();
  tap("btnL.ArrowButton");
  look("grades");
  tap("tab2.button");
  read("%lockedKitchenware.title");
  goBack();
  tap("tab1.button");
  openNote(8);
  goBack();
  read(uiText("cooking.recipeNote.grade", 2));
  tap("tab0.button");
  openNote(2);
  openRecipe(4);
  read(GameSetting::getGuideText("guideTalk.1013.0"));
  pressBack();
  until("the talk's end", [this] {
    if (canTouch()) tapAt(6, 500);
    return !Engine::getGuideTalkPanel();
  });
  look("short");
  EXPECT_FALSE(isEnabled("unlockButton"));
  tap("required0.button");
  arriveAt<YolkmoteShortageDialog>();
  goBack();
  leave<YolkmoteShortageDialog>();

  order({{"hold", {CREATURE, 2, 2}}});
  HomeScene::openKitchen(PAN, NavigateParam{PAN, 2, 2, 4});
  reach("unlockButton");
  look("unlockable");
  doubleTap("unlockButton");
  read("%cooking.unlocked");
  run(0.5);
  look("unlocked");
  EXPECT_EQ(creatures().getNumYolkmote(2), 0);
  goBack();
  tap("btn_present");
  read("yolkmoteDetail.message.present.disabled.desc");
  goBack();
  tap("btn_list");
  read("yolkmoteDetail.message.list.notCooked.desc");
  for (const char* next : {"btn_cooking", "recipe.circle", "gradeGroup", "kitchenware0"}) {
    goBack();
    see(next);
  }
}

TEST_F(Kitchen, ANoteIsBoughtFromItsShelf) {
  startAtHome({{"quietMissions"}});
  enter(BOARD);
  tap("price");
  tap("tradeButton");
  arriveAt<AcquiredRecipeNoteDialog>();
  goBack();
  leave<AcquiredRecipeNoteDialog>();
  read(GameSetting::getRecipeNote(7)->name);
}

TEST_F(Kitchen, APageThatTakesLongSaysSo) {
  device.language = "en";  // whose pictures the network brings
  startAtHome({{"quietMissions"}});
  enter(PAN);
  const Object note = read(GameSetting::getRecipeNote(2)->name);
  http.delay = 2;
  tap(note);
  run(0.5);
  EXPECT_FALSE(LoadingDialog::isShown());
  run(1);
  EXPECT_TRUE(LoadingDialog::isShown());
  openRecipe(2);
  EXPECT_FALSE(LoadingDialog::isShown());
}

TEST_F(Kitchen, TheAimAndTheWishAreRemembered) {
  startAtHome({{"quietMissions"}});
  for (const bool first : {true, false}) {
    enter(BOARD);
    openNote(1);
    openRecipe(SUNNY);
    if (first) tap("happeningQuad");
    tap("btn_list");
    read(first ? "yolkmoteShortage.wanted.title" : "yolkmoteDetail.message.list.disabled.desc");
    goBack();
    EXPECT_TRUE(UserDataWrapper::wantedPart().exists(SUNNY));
    see("happeningQuad.chosen");
    tap("btn_cooking");
    tap("cancelButton");
    EXPECT_EQ(serverRecord()->kitchenwareMap[BOARD]->target, KitchenwareData::TARGET_HAPPENING);
    tap("btn0");
    read("cooking.cancel.desc");
    if (first) restartAtHome();
  }
}

TEST_P(Cooking, LoopsSoundWithTheFocusAndOnlyThen) {
  startAtHome({{"cooking", {2, 100}}, {"quietMissions"}});
  const auto soundsAfterAbsence = [this] {
    loseFocus();
    EXPECT_FALSE(sounds());
    regainFocus();
    settle();
    return sounds();
  };
  enter(PAN);
  settle();
  EXPECT_TRUE(soundsAfterAbsence());
  passTime(100);
  tap("kitchenwareButton");
  see("tapStart");
  run(2);
  EXPECT_FALSE(soundsAfterAbsence());
  startNeedle();
  see("tapStop");
  EXPECT_TRUE(soundsAfterAbsence());

  Engine::recoverScene();
  leave<RouletteDialog>();
  run(5);  // the title has its own call
  EXPECT_FALSE(sounds());
  logIn();
  enter(PAN);
  reach("kitchenwareButton");
}

TEST_F(Kitchen, AStopThatIsSentAgainSpendsItsBoostersOnce) {
  startAtHome({{"cooking", {SUNNY, -1}},
               {"chance", "offset:0,slip:0"},
               {"hold", {ItemParam::KIND_USEFUL, 3, 2}},
               {"quietMissions"}});
  openRoulette();
  tap("usefulButton");
  tap(row(GameSetting::getUseful(3)->name), "button");
  goBack();
  startNeedle();
  see("tapStop");
  loseAnswers();
  tapAt(320, 610);
  run(1);
  closeSessions();
  tap("%dialog.button.retry");
  takeResult();
  EXPECT_EQ(stock(3), 1);
}

TEST_F(Kitchen, ABeginnersNeedleStopsItselfClearOfAnEdge) {
  startAtTitle({{"step", 7},
                {"notices", 2},
                {"cooking", {SUNNY, -1}},
                {"chance", "offset:0,autoStop:80,slip:5,accident:0"},
                {"quietMissions"}});
  logIn();
  openRoulette();
  startNeedle();
  see("pleaseWait");
  tapAt(320, 610);
  EXPECT_EQ(sent(Words::COOKING_COMPLETE), 0);
  arriveAt<CookingResultDialog>();
  EXPECT_EQ(logged("resultRadian:-0.879"), 1) << "one point off the edge at 85";
  takeResult();
  EXPECT_TRUE(creatures().isCookedHappening(SUNNY));
}

TEST_F(Kitchen, RankingPointsStandInTheResultAndNothingCoversIt) {
  startAtTitle({{"veteran"}, {"cooking", {SUNNY, -1}}, {"chance", "offset:0"}, {"quietMissions"}});
  ask("phone", PacketUtil::createWithInt(Words::GENERAL_USE_USEFUL, 6));
  logIn();
  openRoulette();
  spinTo(10);
  arriveAt<CookingResultDialog>();
  settle();
  EXPECT_FALSE(opened<LocalMessageDialog>());
  EXPECT_EQ(textOf("extraPointGroup.num"), "+10");
  takeResult();
}

TEST_F(Kitchen, WhoeverHidesAtHomeIsThereAfterTheReturn) {
  startAtHome({{"hiding", 0}, {"quietMissions"}});
  const auto comeHomeTo = [this](const Order& news) {
    enter(BOARD);
    settle();
    order({news});
    goBack();
    leave<CookingScene>();
  };
  comeHomeTo({"hiding", 2});
  tap("rightButton.ArrowButton");
  see("hideYolkmote");
  comeHomeTo({"notice", {NoticeFlagData::NOTICE_HIDE_YOLKO_GUIDE, NoticeFlagData::FLAG_NOTSET}});
  arriveAt<GuideTalkPanel>();
  obliging::until(*this, "free play", obliging::isFreeAtHome);
}

TEST_F(Kitchen, TheGuideWaitsForNobodyWhosePictureIsMissing) {
  startAtHome({{"hiding", 0}, {"quietMissions"}});
  enter(BOARD);
  settle();
  const Order news = {"notice",
                      {NoticeFlagData::NOTICE_HIDE_YOLKO_GUIDE, NoticeFlagData::FLAG_NOTSET}};
  order({news});
  TextureCollector::TextureCallback loaded;
  TextureCollector::loadMade("hideYolko-2", [&](const auto& answer) { loaded = answer; }, {});
  goBack();
  run(3);
  loaded(nullptr);
  arriveAt<GuideTalkPanel>();
  leave<GuideTalkPanel>();
  tap("leftButton.ArrowButton");
  EXPECT_EQ(sent(TuvServletConstants::PACKET_DONE_NOTICE_GUIDE), 1);
}

TEST_F(Kitchen, VisitsLeaveNoTexturesBehind) {
  startAtHome({{"cooking", {2, -1}}, {"quietMissions"}});
  std::vector<int64_t> alive;
  for (int32_t visit = 0; visit < 3; ++visit) {
    enter(BOARD);
    tap("btnR.ArrowButton");
    tap("kitchenwareButton");
    see("tapStart");
    goBack();
    leave<RouletteDialog>();
    goBack();
    leave<CookingScene>();
    run(1);
    alive.push_back(quorral::Texture::liveCount());
  }
  EXPECT_EQ(alive.back(), alive.front());
}

}  // namespace
