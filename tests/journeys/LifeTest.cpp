// One player's first day, by taps alone. The server gets no order but the time, and he pays
// nothing.
#include "data/GameSetting.h"
#include "data/compati/ItemParam.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/player/FeaturePart.h"
#include "data/player/KitchenwarePart.h"
#include "data/player/UserDataWrapper.h"
#include "data/player/YolkmotePart.h"
#include "journeys/Journey.h"
#include "journeys/harness/Obliging.h"
#include "scene/kitchen/CookingScene.h"
#include "scene/kitchen/roulette/RouletteDialog.h"
#include "ui/guide/GuideTalkPanel.h"

using namespace yolkmote;
using Words = TuvServletConstants;
using Notice = NoticeFlagData;

namespace {

constexpr int32_t BOARD = KitchenwareDef::TYPE_BOARD, PAN = KitchenwareDef::TYPE_PAN,
                  POT = KitchenwareDef::TYPE_POT, STALL = KitchenwareDef::TYPE_EVENT;
// The ids count per table: the dishes here go to getYolkmote, the two utensils below to getUtensil
// and the room to getDecoration. So SOY_MOUSTACHE and BLUE_ROOM can both be 2.
constexpr int32_t SOY_MOUSTACHE = 2, BACON_SCARF = 3, OMURICEY = 4, HOT_SPRING_YOLK = 7,
                  NORI_WRAP = 13, FLAPJACK = 18;
constexpr int32_t TIMING_PLATE = 3, MICROWAVE = 4, BLUE_ROOM = 2;

// The helpers stack up: goHome clears the way, the turnTo methods choose a side of home, and the
// cooking steps and chapters start from there. A chapter may therefore begin on whatever screen
// the one before it left open. What the chapters need of each other, such as rank, money or an
// owned room, comes only from the order in the test below.
class Life : public Journeys {
 protected:
  // ---- getting about -------------------------------------------------------------------------

  void obligeUntil(const std::string& what, const std::function<bool()>& done) {
    // While it waits, obliging::until hands over the name of the arrow it meets, and each one is
    // glimpsed under its own name, "arrow-" and the rest.
    obliging::until(*this, what, done,
                    [this](const std::string& arrow) { glimpse("arrow-" + arrow); });
  }
  /// Each return may bring a talk that leads elsewhere, or some news; he takes them all in.
  void goHome() {
    // A talk or some news may still come up just after home looked free. So home has to be free
    // twice, with 0.4 of running between the two looks; otherwise the round starts again.
    do {
      obligeUntil("a quiet home", obliging::isFreeAtHome);
      run(0.4);
    } while (!obliging::isFreeAtHome());
  }
  // The guide has to appear first, so this fails to get past its first wait if the talk was
  // already heard earlier. The end needs both the notice flag and a closed panel, since either
  // alone could come while the other is still pending.
  void hearTalk(int32_t notice) {
    until("the guide", [] { return opened<GuideTalkPanel>() != nullptr; });
    obligeUntil("the end of talk " + std::to_string(notice),
                [=] { return player().isDoneNoticeFlag(notice) && !opened<GuideTalkPanel>(); });
  }
  void turnToKitchen() {
    goHome();
    // The shop button serves as the sign of the room's side. The arrow is tapped only when it
    // shows, so a second call in the kitchen changes nothing.
    if (shows("shopButton")) tap("leftButton.ArrowButton");
  }
  void turnToRoom() {
    goHome();
    if (!shows("shopButton")) tap("rightButton.ArrowButton");
  }
  void tapInRoom(const std::string& button) {
    turnToRoom();
    tap(button);
  }

  // ---- cooking -------------------------------------------------------------------------------

  void stepUpTo(int32_t kitchenware) {
    turnToKitchen();
    tap("kitchenware" + std::to_string(kitchenware) + ".button");
    arriveAt<CookingScene>();
  }
  // Goes two pages deep by names from the master data: first the recipe note that the dish belongs
  // to, then the dish itself. It stops before cooking starts, so the kitchenware stays free.
  void openRecipe(int32_t kitchenware, int32_t creature) {
    const auto dish = GameSetting::getYolkmote(creature);
    stepUpTo(kitchenware);
    for (const auto& page : {GameSetting::getRecipeNote(dish->recipeNoteId)->name, dish->name}) {
      // This first reading only waits for the page. The text is looked up again after the pause,
      // so that the tap goes to where its card lies by then.
      read(page);
      run(0.5);  // the cards are dealt
      tap(read(page));
    }
  }
  // The hurry button is the sign that the dish is really on. Without waiting for it, a following
  // goHome could leave before the cooking had begun.
  void cook(int32_t kitchenware, int32_t creature) {
    openRecipe(kitchenware, creature);
    tap("btn_cooking");
    see("hurryButton");
  }
  /// Waits for the dish, spins the wheel and lets whoever comes out move in.
  void serve(int32_t kitchenware) {
    goHome();
    // One more than the rest makes sure that the dish is done: a rest of 30 passes 31. A dish that
    // was ready long ago may give a negative rest, and -10 + 1 = -9 becomes 0, so the clock never
    // goes back.
    passTime(std::max(UserDataWrapper::kitchenwarePart().getRestCookingTime(kitchenware) + 1, 0));
    stepUpTo(kitchenware);
    tap("kitchenwareButton");
    see("tapStart");
    tapAt(320, 610);
    // Either sign will do, because the wheel may already be past the moment when it can be
    // stopped.
    until("the needle", [] { return shows("tapStop") || shows("pleaseWait"); });
    obligeUntil("the new creature's welcome", [] { return !opened<RouletteDialog>(); });
  }
  /// The wheel has its whims, so he tries until all that he came for has happened.
  void cookUntil(int32_t kitchenware, int32_t creature, const std::function<bool()>& content) {
    // The comma makes him go home before each look at the condition, the first one included. If it
    // holds at once, nothing is cooked. Otherwise tries 0 to 9 cook and serve, and the eleventh
    // look, with tries at 10, is the last before it fails.
    for (int32_t tries = 0; goHome(), !content(); ++tries) {
      if (tries == 10) fail("cooking leads nowhere");
      cook(kitchenware, creature);
      serve(kitchenware);
    }
  }

  // ---- the chapters --------------------------------------------------------------------------

  void useTheGift() {
    hearTalk(Notice::NOTICE_FIRST_ITEM_INFO);
    tap(row("list", 0), "button");
    tap("useButton");
    tap("btn0");
    see("bombEffect");
  }

  void buyTheBookAndReadIt() {
    tapInRoom("shopButton");
    // hearTalk may leave him inside the shop, and tapInRoom brings him home again before the next
    // button.
    hearTalk(Notice::NOTICE_FIRST_SHOPPING);
    tapInRoom("collectionButton");
    hearTalk(Notice::NOTICE_FIRST_PICTURE_BOOK);
  }

  void pokeUntilItSaysSomethingRare() {
    turnToRoom();
    // The voice comes by chance, so the notice flag decides and not a number of pokes. The limit
    // of 1000 only keeps an unlucky or broken run from going on forever.
    for (int32_t pokes = 0; !player().isDoneNoticeFlag(Notice::NOTICE_RARE_VOICE); ++pokes) {
      if (pokes == 1000) fail("the creature keeps its voice to itself");
      tapAt(320, 700);
      // A poke can bring up something that covers the creature. It has to be cleared first, or the
      // next tap at the same place would land on that instead.
      if (!obliging::isFreeAtHome()) goHome();
    }
  }

  void takePresents() {
    tapInRoom("infoButton");
    tap("%infoList.tab.present");
    tap("bulkButton");
  }

  void buyUtensils() {
    tapInRoom("shopButton");
    tap(row("shop.entry." + std::to_string(YolkmoteConstants::SHOP_UTENSIL)), "itemContainer");
    for (const int32_t id : {TIMING_PLATE, MICROWAVE}) {
      tap(row(GameSetting::getUtensil(id)->name), "itemContainer");
      tap("buyButton");
      // Only the first purchase brings this talk. Waiting for it after the microwave as well would
      // wait for a guide that doesn't come, so the order of the two ids matters.
      if (id == TIMING_PLATE) hearTalk(Notice::NOTICE_COOKING_ITEM_ALREADY);
      // The next row lies behind the purchase dialog, so the dialog has to be gone before the loop
      // goes on.
      waitUntilGone("buyButton");
    }
  }

  void takeAPhoto() {
    tapInRoom("cameraButton");
    // hearTalk waits for the guide without obliging anybody. Whatever asks for an answer between
    // the button and the talk is dealt with here, and hearTalk then finds the guide already there.
    obligeUntil("the camera", [] { return opened<GuideTalkPanel>() != nullptr; });
    hearTalk(Notice::NOTICE_AR_CAMERA_INTRO);
  }

  void drawTheFreeCapsule() {
    tapInRoom("gachaButton");
    obligeUntil("the machine", [] { return obliging::canReach("playButton0.button"); });
    tap("playButton0.button");
    see("hint");
    tapAt(320, 600);
    tap("skipButton");
    reach("okButton");
    look("capsule");
  }

  // The resident's request is approved on one tab, and the same name is then looked up on the
  // other, where its row has a detail button. It needs a request from this resident to be waiting.
  void befriendAndVisit(const std::string& resident) {
    tapInRoom("friendButton");
    tap("btn_tab1");
    tap("approveTouchField");
    tap(row(resident), "approveButton");
    tap("btn0");
    tap("btn_tab0");
    tap(row(resident), "detailButton");
    hearTalk(Notice::NOTICE_FRIEND_DETAIL);
    tap("FriendDetailDialog.roomButton");
    hearTalk(Notice::NOTICE_FRIEND_ROOM);
    tap("choiceButton0");
    waitUntilGone("questionGroup");
    tapAt(320, 700);
  }

  void deliverSomebody() {
    turnToKitchen();
    tap("eventButton");
    tap("btnDeliver");
    tap("btnAll");
    tap("btnDeliver");
  }

  void saveUpForTheBlueRoom() {
    if (player().getNumItem(ItemParam::KIND_DECORATION, BLUE_ROOM) > 0) return;  // a lucky capsule
    const auto room = GameSetting::getDecoration(BLUE_ROOM);
    // The room's price is itself an item, so he cooks until he owns that much of it. The price is
    // dereferenced, which means the master data must give this room one.
    cookUntil(POT, HOT_SPRING_YOLK, [&] { return player().hasItem(*room->price); });
    tapInRoom("shopButton");
    tap(row("shop.entry." + std::to_string(YolkmoteConstants::SHOP_DECORATION)), "itemContainer");
    tap(row(room->name), "itemContainer");
    tap("buyButton");
    waitUntilGone("buyButton");
  }

  // Needs the blue room to be his already, whether bought or drawn.
  void moveIntoIt() {
    tapInRoom("usefulButton");
    tap("btn_tab0");
    tap("decorationButton");
    hearTalk(Notice::NOTICE_ROOM_DECORATION);
    tap(row(GameSetting::getDecoration(BLUE_ROOM)->name), "button");
    tap("changeButton");
  }

  void lookAtHisPage() {
    tapInRoom("profileButton");
    hearTalk(Notice::NOTICE_FIRST_PROFILE);
    tap("inventoryButton");
    see("lblYpFree");
  }

  void chooseInMenu(int32_t entry) {
    tapInRoom("menuButton");
    tap(row("list", entry), "button");
  }

  void expectThatEverythingIsOpen() {
    for (const auto& [feature, param] : GameSetting::def().feature->paramMap)
      EXPECT_TRUE(UserDataWrapper::featurePart().existsFeature(feature)) << "feature " << feature;
    for (const auto& [talk, def] : GameSetting::def().guideTalkTable) {
      // Talks are numbered from a base: the talk base + 9 belongs to notice 9. A talk below the
      // base gives a negative number, has no such flag and passes.
      const int32_t notice = talk - Notice::NOTICE_GUIDE_TALK_BASE_ID;
      EXPECT_TRUE(notice < 0 || player().isDoneNoticeFlag(notice)) << "talk " << talk;
    }
    // Each of these requests must have gone out at least once during the day. A chapter that is
    // dropped from the test can therefore fail here, far from its own place.
    for (const int32_t screen :
         {Words::GENERAL_ENTER_SHOP, Words::GENERAL_ENTER_FRIEND, Words::GENERAL_ENTER_COOKING,
          Words::GENERAL_ENTER_COLLECTION, Words::GENERAL_ENTER_GACHA, Words::GENERAL_ENTER_MISSION,
          Words::GENERAL_ENTER_PROFILE, Words::GENERAL_ENTER_DECORATION,
          Words::GENERAL_ENTER_LINKAGE, Words::GENERAL_ENTER_OPTION, Words::GENERAL_ENTER_AR,
          Words::GENERAL_ENTER_RANKING})
      EXPECT_GT(sent(screen), 0) << "screen " << screen;
  }
};
ON_BOTH_PHONES(Life);

TEST_P(Life, FromTheFirstLaunchUntilEverythingIsOpen) {
  tolerate("hideYolkmote", "he hides behind the buttons");
  // Taken before the sign-up, so that the ten minutes further down include the sign-up and the
  // tutorial.
  const int64_t firstLaunch = clock.unixMillis();
  obliging::signUp(*this);
  obligeUntil("free play", [] { return player().isCompletedTutorial(); });
  useTheGift();
  look("first-morning");

  // Three dishes at once, and the shop while they cook.
  cook(BOARD, BACON_SCARF);
  cook(PAN, SOY_MOUSTACHE);
  cook(STALL, NORI_WRAP);
  buyTheBookAndReadIt();
  // Only two of the three dishes are fetched now. The stall keeps its own until he is back from
  // his walk.
  serve(BOARD);
  serve(PAN);
  EXPECT_GE(player().getRank(), 4) << "he has cooked three creatures";
  // The clock counts milliseconds and minutes() gives seconds, hence the division: 540000 ms
  // become 540, which is below 600.
  EXPECT_LT((clock.unixMillis() - firstLaunch) / 1000, minutes(10));

  // The second round, and all that has opened meanwhile.
  cookUntil(PAN, SOY_MOUSTACHE, [] { return UserDataWrapper::kitchenwarePart().isAvailable(POT); });
  // The recipe is only opened, which brings the talk about its release. The pan stays empty for
  // the flapjack that follows.
  openRecipe(PAN, OMURICEY);
  hearTalk(Notice::NOTICE_RECIPE_RELEASE);
  cook(PAN, FLAPJACK);
  cook(POT, HOT_SPRING_YOLK);
  pokeUntilItSaysSomethingRare();
  takeAPhoto();
  drawTheFreeCapsule();
  goHome();

  // He goes out for a walk, and the kitchen goes on without him.
  quit();
  // The time passes while the game is closed, so all three dishes have to go on cooking without
  // it. The board isn't among them, as it was emptied before.
  passTime(minutes(30));
  restartAtHome();
  for (const int32_t kitchenware : {PAN, POT, STALL}) serve(kitchenware);
  cookUntil(BOARD, BACON_SCARF, [] {
    return player().getRank() >= 6 && player().isDoneNoticeFlag(Notice::NOTICE_MISSION_ATTENTION);
  });

  // He gathers what he has earned, spends it, and meets the neighbours.
  tapInRoom("delusionButton");
  takePresents();
  buyUtensils();
  befriendAndVisit("Mochi");
  deliverSomebody();
  saveUpForTheBlueRoom();
  moveIntoIt();
  lookAtHisPage();
  chooseInMenu(1);  // the campaigns
  chooseInMenu(3);  // the options
  turnToRoom();
  look("new-room");
  // Comes last because it judges the whole day: features, talks and visited screens.
  expectThatEverythingIsOpen();
}

}  // namespace
