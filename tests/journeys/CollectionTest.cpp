// The collection, the cards of creatures, wishes, recipe notes, rooms and share cards.
#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/compati/ItemParam.h"
#include "data/compati/OwnedData.h"
#include "data/compati/Packet.h"
#include "data/compati/ProgressData.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/player/RecipeNotePart.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "journeys/Journey.h"
#include "net/PacketUtil.h"
#include "scene/collection/CollectionScene.h"
#include "scene/collection/HappeningDetailDialog.h"
#include "scene/collection/LockedKitchenwareDialog.h"
#include "scene/collection/WantedListDialog.h"
#include "scene/collection/WantedReplacementDialog.h"
#include "scene/collection/YolkmoteDetailDialog.h"
#include "scene/collection/YolkmoteShortageDialog.h"
#include "scene/decoration/DecorationDetailDialog.h"
#include "scene/decoration/DecorationPurchaseDialog.h"
#include "scene/decoration/DecorationScene.h"
#include "scene/home/HomeScene.h"
#include "scene/kitchen/CookingScene.h"
#include "ui/share/WantedShareDialog.h"
#include "ui/share/YolkmoteShareDialog.h"

namespace yolkmote {
namespace {

using Words = TuvServletConstants;
using Card = YolkmoteDetailDialog;
constexpr const char* OK = "%dialog.button.ok";

Ptr<YolkmoteDef> creature(int32_t id) {
  return GameSetting::getYolkmote(id);
}

class Collection : public Journeys {
 protected:
  void openBook() {
    tap("collectionButton");
    arriveAt<CollectionScene>();
  }
  void openCard(int32_t id) {
    Card::show({creature(id)}, 0);
    arriveAt<Card>();
  }
  void dismiss(const std::string& words) {
    read(words);
    goBack();
    settle();
  }
  static int32_t countNumbered() {
    return std::ranges::count_if(GameSetting::def().yolkmoteMap, [](const auto& entry) {
      return entry.second->type == YolkmoteDef::TYPE_NUMBERING;
    });
  }
  std::vector<int32_t> wanted() {
    std::vector<int32_t> ids;
    const auto record = serverRecord();
    for (const auto& slot : *record->wantedYolkmotes) ids.push_back(slot->id);
    return ids;
  }
};
ON_BOTH_PHONES(Collection);

TEST_P(Collection, TheBookSortsAndItsCardLeafsRoundAndPlaces) {
  startAtHome({{"cooked", 6}});
  openBook();
  look("numbers");
  const int32_t numbered = countNumbered();
  EXPECT_EQ(textOf("achieve") + "/" + textOf("maxAchieve"), "8/" + std::to_string(numbered));
  EXPECT_FALSE(shows("btn_tab3"));
  tap("btn_tab0");
  read(uiText("common.from.to", numbered, 1));
  tap("btn_tab1");
  read("yolkmote.category.0");
  look("kinds");
  tap("btn_tab1");
  read("yolkmote.category.12");
  tap("btn_tab2");
  read("profile.area.0");
  tap("btn_tab0");

  tap(row("list", 1), "button");
  look("card");
  tap("btn_place");
  dismiss("yolkmoteDetail.message.place.disabled.desc");
  tap("leftButton");
  read(creature(22)->name);
  look("card-uncooked");
  EXPECT_FALSE(shows("btn_place") || shows("desc"));
  swipe("imgLineDot1", -300);
  read(creature(1)->name);
  tap("rightButton");
  tap("voiceButton0");
  read(GameSetting::getVoice(creature(6)->voices->front())->name);
  glimpse("voice");
  doubleTap("btn_place");
  arriveAt<HomeScene>();
  EXPECT_EQ(sent(Words::COLLECTION_PLACE), 1);
  EXPECT_EQ(serverRecord()->placedYolkmoteId, 6);

  order({{"cooked", 19}});
  openBook();
  EXPECT_EQ(textOf("achieve") + "/" + textOf("maxAchieve"), "9/" + std::to_string(numbered + 1));
  tap("btn_tab3");
  look("events");
  EXPECT_FALSE(shows("achieveGroup"));
}

TEST_P(Collection, ANewcomerIsShownTheBookAndWhatHeLacks) {
  startAtTitle({{"step", 7},
                {"cooked", 6},
                {"give", {ItemParam::KIND_UTENSIL, 1, 1}},
                {"notices", 2},
                {"notice", {NoticeFlagData::NOTICE_FIRST_PICTURE_BOOK, 1}},
                {"hiding", 0}});
  logIn();
  openBook();
  const auto listenUntil = [this](const std::function<bool()>& done) {
    until("the guide has spoken", [&] {
      if (done()) return true;
      pressBack();
      tapAt(320, 920);
      run(0.3);
      return false;
    });
  };
  listenUntil([] { return says(GameSetting::getGuideText("guideTalk.1003.1")); });
  run(2);
  look("guide");
  tap(see(row("list", 1), "button"));
  run(1);
  EXPECT_FALSE(opened<Card>());
  tap(row("list", 2), "button");
  arriveAt<Card>();
  listenUntil([this] { return sent(Words::PACKET_DONE_NOTICE_GUIDE) == 1; });
  settle();
  run(1);
  tap("btn_present");
  look("friends-locked");
  goBack();
  tap("btn_place");
  look("place-locked");
  goBack();
  leave<ShopNotice>();
  goBack();
  leave<Card>();
  tap(row("list", 1), "button");
  tap("btn_place");
  tap("shopButton");
  leave<CollectionScene>();
  EXPECT_EQ(sent(Words::GENERAL_ENTER_SHOP), 1);
}

TEST_P(Collection, WishesFillTheSlotsAndThenReplaceOne) {
  startAtHome();
  for (const int32_t id : {1, 2, 3}) {
    openCard(id);
    if (id == 2) loseAnswers();
    tap("btn_list");
    dismiss(uiText("yolkmoteShortage.wanted.success.desc", creature(id)->name));
    tap("btn_list");
    dismiss("yolkmoteDetail.message.list.disabled.desc");
    goBack();
    leave<Card>();
  }
  EXPECT_EQ(wanted(), (std::vector{1, 2, 3}));
  openCard(7);
  tap("btn_list");
  look("replace");
  tap("yolkmote1.button");
  dismiss(uiText("yolkmoteShortage.wanted.success.desc", creature(7)->name));
  EXPECT_EQ(wanted(), (std::vector{1, 7, 3}));
  goBack();

  tap("profileButton");
  tap("wanted0.button");
  look("picker");
  tapAt(12, 500);
  leave<WantedListDialog>();
  tap("wanted0.button");
  tap("%wantedList.none");
  leave<WantedListDialog>();
  settle();
  EXPECT_EQ(wanted(), (std::vector{0, 7, 3}));
}

TEST_P(Collection, EachObstacleToCookingIsExplained) {
  startAtHome({{"event", "closed"}, {"hold", {ItemParam::KIND_YOLKMOTE, 2, 1}}});
  UserDataWrapper::recipeNotePart().getRecipeNote(7)->visible = false;
  UserDataWrapper::recipeNotePart().getRecipeNote(6)->available = false;
  const std::string cooking = "yolkmoteShortage.cooking.";
  const struct {
    int32_t id;
    std::string words;
    const char* picture = nullptr;
  } obstacles[] = {
      {35, cooking + "uncountable.desc"},
      {28, uiText(cooking + "needAvailableKitchenware.desc", GameSetting::getKitchenware(6)->name)},
      {13, cooking + "outOfTerm.desc"},
      {25, uiText(cooking + "invisible.desc",
                  YolkmoteUtil::getKitchenwareNameByRecipeNote(*GameSetting::getRecipeNote(1)))},
      {12, "%lockedRecipeNote.title", "locked-note"},
      {23, "%lockedRecipe.title", "locked-recipe"}};
  for (const auto& [id, words, picture] : obstacles) {
    Card::tryCook(creature(id));
    read(words);
    if (picture) look(picture);
    dismiss(words);
    YolkmoteShortageDialog::show(id);
    tap("cookingButton");
    dismiss(words);
    goBack();
    leave<YolkmoteShortageDialog>();
  }

  const struct {
    int32_t id;
    bool happening;
    const char *button, *words, *picture = nullptr;
  } refusals[] = {
      {16, false, "cookingButton", "yolkmoteShortage.cooking.outOfTerm.desc"},
      {17, false, "cookingButton", "yolkmoteShortage.cooking.uncountable.desc"},
      {17, false, "wantButton", "yolkmoteShortage.wanted.uncountable.desc"},
      {17, false, "shareButton", "yolkmoteShortage.share.uncountable.desc"},
      {4, false, "wantButton", "yolkmoteDetail.message.list.notCooked.desc", "shortage"},
      {17, true, "btn_present", "yolkmoteDetail.message.present.uncountable.desc"},
      {17, true, "btn_list", "yolkmoteDetail.message.list.uncountable.desc"},
      {21, true, "btn_present", "yolkmoteDetail.message.present.disabled.desc", "happening"},
      {22, true, "btn_present", "%cookingGuide.title"}};
  for (const auto& [id, happening, button, words, picture] : refusals) {
    happening ? HappeningDetailDialog::show(id) : YolkmoteShortageDialog::show(id);
    see(button);
    if (picture) look(picture);
    tap(button);
    if (id == 22) look("cooking-guide");
    dismiss(words);
    goBack();
    waitUntilGone(button);
  }
  LockedKitchenwareDialog::show();
  look("locked-kitchenware");
}

TEST_P(Collection, ANoteIsBoughtOnceAndBringsABetterPan) {
  startAtHome({{"hold", {ItemParam::KIND_FREE_METAL, 0, 12}}});
  YolkmoteShortageDialog::show(24);
  tap("cookingButton");
  look("note-for-sale");
  loseAnswers();
  doubleTap("tradeButton");
  read(uiText("acquiredKitchenware.title", GameSetting::getKitchenware(6)->name));
  look("new-pan");
  tap(OK);
  read(GameSetting::getRecipeNote(8)->desc);
  look("new-note");
  goBack();
  read(GameSetting::getRecipeNote(6)->desc);
  tap(OK);
  waitUntilGone("rotate");
  EXPECT_EQ(player().getMetal(), 4);
  EXPECT_FALSE(shows("cookingButton.grey"));
  goBack();

  leave<YolkmoteShortageDialog>();
  Card::tryCook(creature(25));
  look("note-too-dear");
  EXPECT_FALSE(isEnabled("tradeButton"));
  tap("purchaseButton");
  tap(row("×141"), "buyButton");
  tap("btn0");
  read("setitem.buy.msg");
  goBack();
  settle();
  goBack();
  reach("tradeButton");
  restartAtHome();
  EXPECT_TRUE(player().isScreenableInRecipeNote(28));
}

TEST_P(Collection, RoomsAreBoughtAndMovedInto) {
  startAtHome({{"rank", 10}, {"hold", {ItemParam::KIND_FREE_METAL, 0, 10}}, {"quietMissions"}});
  const auto offer = [this](int32_t id) {
    DecorationPurchaseDialog::show(std::make_shared<ItemParam>(ItemParam::KIND_DECORATION, id, 1),
                                   {});
    arriveAt<DecorationPurchaseDialog>();
  };
  offer(4);
  look("room-locked");
  dismiss(GameSetting::getDecoration(4)->conditionDesc);

  tap("usefulButton");
  tap("btn_tab0");
  look("own-rooms");
  tap("decorationButton");
  arriveAt<DecorationScene>();
  look("rooms");
  EXPECT_TRUE(shows(row(GameSetting::getDecoration(4)->name), "lockSprite"));
  tap(row(GameSetting::getDecoration(3)->name), "button");
  see("changeButton");
  EXPECT_FALSE(isEnabled("changeButton"));
  goBack();
  leave<DecorationDetailDialog>();
  offer(3);
  look("room-for-sale");
  doubleTap("buyButton");
  leave<DecorationPurchaseDialog>();
  EXPECT_EQ(player().getMetal(), 0);
  order({{"rank", 20}, {"quietMissions"}, {"hold", {ItemParam::KIND_MONEY, 0, 1}}});
  restartAtHome();
  offer(4);
  look("room-too-dear");
  EXPECT_FALSE(isEnabled("buyButton"));
  goBack();
  tap("usefulButton");
  tap("btn_tab0");
  tap("decorationButton");
  arriveAt<DecorationScene>();
  tap(row(GameSetting::getDecoration(3)->name), "button");
  look("room");
  doubleTap("changeButton");
  arriveAt<HomeScene>();
  EXPECT_EQ(sent(Words::HOME_DECORATION_CHANGE), 1);
  EXPECT_EQ(serverRecord()->decorationId, 3);
}

TEST_P(Collection, ShareCardsShowAndTheBackKeyLeavesThem) {
  startAtHome();
  const std::pair<const char*, std::function<void()>> cards[] = {
      {"share", [] { YolkmoteShareDialog::show({22}); }},
      {"share-still", [] { YolkmoteShareDialog::show({27}); }},
      {"share-recipe", [] { YolkmoteShareDialog::showFromGacha(8, ItemParam::KIND_RECIPE); }},
      {"share-item", [] { YolkmoteShareDialog::showFromGacha(3, ItemParam::KIND_USEFUL); }},
      {"wanted1", [] { WantedShareDialog::show({32}); }},
      {"wanted2",
       [] {
         WantedShareDialog::show({19, 7});
       }},
      {"wanted3", [] {
         WantedShareDialog::show({34, 25, 27});
       }}};
  for (const auto& [name, show] : cards) {
    show();
    arriveAt<ShareCard>();
    look(name);
    goBack();
    leave<ShareCard>();
  }
  WantedShareDialog::show({1});
  arriveAt<ShareCard>();
  see("hint");
  tapAt(320, 500);
  EXPECT_FALSE(shows("hint")) << "it would be in the picture";
  read("ar.share.title");
  tap("closeBtn");
  leave<ShareCard>();
}

using CollectionRules = Journey;

TEST_F(CollectionRules, PagesAreCutByNumberAndByCount) {
  startAtHome();
  auto& all = const_cast<GameDef&>(GameSetting::def()).yolkmoteMap;
  for (int32_t number = 32; number <= 237; ++number) {
    const auto more = all[1000 + number] = std::make_shared<YolkmoteDef>(*creature(33));
    more->id = 1000 + number;
    more->number = number;
  }
  tap("collectionButton");
  const std::pair<int32_t, int32_t> ranges[2][3] = {{{1, 100}, {101, 200}, {201, 237}},
                                                    {{237, 138}, {137, 38}, {37, 1}}};
  for (const auto& pages : ranges) {
    for (int32_t page = 0; page < 3; ++page) {
      if (page > 0) tapAt(238 + 82 * page, 915);
      read(uiText("common.from.to", pages[page].first, pages[page].second));
    }
    tap("btn_tab0");
  }
  look("pages");
  tap("btn_tab1");
  tapAt(320, 915);
  read("yolkmote.category.3");  // goes on from the first page, and has its header again
}

TEST_F(CollectionRules, WhatCameOutByAccidentGetsItsPage) {
  constexpr int32_t SUNNY = 6, BURNT = 5, BURNT_LONG_AGO = -9'999'999;
  order({{"veteran"}, {"hiding", 0}, {"cooking", {SUNNY, BURNT_LONG_AGO}}});
  for (const int32_t step : {Words::COOKING_ROULETTE, Words::COOKING_ROULETTE_START,
                             Words::COOKING_COMPLETE, Words::COOKING_FINISH}) {
    ask("phone", PacketUtil::createWithInt(step, 0));
  }
  startAtTitle({{"quietMissions"}});
  logIn();
  tap("collectionButton");
  tap(row(creature(BURNT)->getWrappedName()), "button");
  read(creature(BURNT)->desc);
}

TEST_F(CollectionRules, CookingLeadsToTheRightPageOfTheKitchen) {
  startAtHome({{"cooking", {2, 600}}});
  Card::tryCook(creature(22));
  arriveAt<CookingScene>();
  read(creature(22)->name);
  look("confirm");
  EXPECT_FALSE(says(creature(10)->name));
  tap("roomButton");
  leave<CookingScene>();
  settle();

  Card::tryCook(creature(18));
  read("yolkmoteShortage.cooking.alreadyCooking.desc");
  goBack();
  settle();
  EXPECT_FALSE(opened<CookingScene>());
  Card::tryCook(creature(21));
  read(GameSetting::getRecipeNote(3)->name);
  read(creature(20)->name);
}

TEST_F(CollectionRules, ADialogWhoseDownloadIsTriedAgainComesOnce) {
  startAtHome({{"want", {0, 20}}, {"want", {1, 18}}, {"want", {2, 12}}});
  Card::show({creature(1)}, 0);
  const Object wish = see("btn_list");
  stopServer();
  tap(wish);
  read("message.connection.error.download");
  server.start();
  http.delay = 4;
  for (int32_t picture = 0; picture < 3; ++picture) {
    tap("btn0");
    run(0.6);
  }
  tap(wish);
  arriveAt<WantedReplacementDialog>();
  goBack();
  leave<WantedReplacementDialog>();
}

TEST_F(CollectionRules, EveryDepthIsLeftByTheRoomButtonAndByARecovery) {
  startAtHome();
  const std::function<void()> steps[] = {[this] { tap("collectionButton"); },
                                         [] {
                                           Card::show({creature(25), creature(24)}, 0);
                                         },
                                         [this] { tap("btn_cooking"); },
                                         [this] { tap("tradeButton"); }};
  const auto descend = [&](int32_t depth) {
    for (int32_t i = 0; i < depth; ++i) {
      steps[i]();
      run(2);
      settle();
    }
  };
  for (int32_t depth = 1; depth <= 4; ++depth) {
    descend(depth);
    if (depth == 4) see("rotate");
    tap("roomButton");
    leave<CollectionScene>();
    arriveAt<HomeScene>();
    descend(std::min(depth, 2));
    if (depth == 3) tap("btn_cooking");
    if (depth == 4) tap("rightButton");
    Engine::recoverScene();
    leave<CollectionScene>();
    logIn();
    arriveAt<HomeScene>();
  }
}

TEST_F(CollectionRules, TheServerRefusesWhatNoCardOffers) {
  order({{"player", idOf("other")}, {"veteran"}, {"hold", {ItemParam::KIND_FREE_METAL, 0, 4}}});
  const std::pair<int32_t, std::vector<int32_t>> requests[] = {
      {Words::COLLECTION_PLACE, {22}},         {Words::GENERAL_UPDATE_WANTED, {3, 1}},
      {Words::GENERAL_UPDATE_WANTED, {0, 17}}, {Words::GENERAL_UPDATE_WANTED, {0, 99}},
      {Words::COOKING_PURCHASE_RECIPE, {1}},   {Words::COOKING_PURCHASE_RECIPE, {7}},
      {Words::COOKING_PURCHASE_RECIPE, {10}},  {Words::HOME_DECORATION_CHANGE, {4}}};
  for (const auto& [type, numbers] : requests) {
    const auto packet = std::make_shared<Packet>();
    packet->type = type;
    packet->payloadInt = numbers;
    EXPECT_ANY_THROW(ask("other", packet)) << type << " " << numbers.back();
  }
  EXPECT_EQ(serverRecord("other")->freeMetal, 4);
}

}  // namespace
}  // namespace yolkmote
