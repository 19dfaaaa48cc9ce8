#include <filesystem>

#include "data/GameSetting.h"
#include "data/compati/RuleDef.h"
#include "data/compati/ShopDefs.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/player/KitchenwarePart.h"
#include "data/player/UserDataWrapper.h"
#include "journeys/Journey.h"
#include "journeys/harness/Obliging.h"
#include "journeys/harness/OnPhone.h"
#include "scene/collection/AcquiredKitchenwareDialog.h"
#include "scene/kitchen/roulette/MetalOffers.h"
#include "scene/shop/ItemShopDialog_Yolkmote.h"
#include "scene/shop/MetalShopDialog_Yolkmote.h"
#include "scene/shop/NoticeMonthlyDialog.h"
#include "scene/shop/PurchaseShopDialog.h"
#include "scene/shop/ShopScene_Yolkmote.h"
#include "support/FullDisk.h"
#include "ui/guide/GuideTalkPanel.h"

using namespace yolkmote;
using Words = TuvServletConstants;
namespace files = std::filesystem;

namespace {

constexpr int32_t MONEY = 0, METAL = 1, USEFUL = 8, UTENSIL = 10, TICKET = 8;

class Shopping : public Journeys {
 protected:
  void enterShop() {
    tap("shopButton");
    arriveAt<ShopScene_Yolkmote>();
  }
  void openEntry(int32_t type) { tap(row("shop.entry." + std::to_string(type)), "itemContainer"); }
  void openMetalShop() {
    tap("metal");
    arriveAt<MetalShopDialog_Yolkmote>();
  }
  /// Closes the popup of what has arrived.
  void takeItems() {
    read("setitem.buy.msg");
    goBack();
    settle();
  }
  void listen() {
    arriveAt<GuideTalkPanel>();
    run(1);
    obliging::listen(*this);
  }
};

TEST(StorePrices, KeepTheDigitsOfTheStore) {
  struct Case {
    const char* store;
    double number;
    const char* mark;
  };
  MetalShopItemDef product;
  product.price = 490;
  for (const auto& [store, number, mark] : {Case{"¥1,200", 1200, "¥1,200"},
                                            {"$0.99", 0.99, "$%1"},
                                            {"US$0.99", 0.99, "$%1"},
                                            {"US$1.50", 1.5, "$1.50"},
                                            {"120", 120, ""},
                                            {"free", 490, ""},
                                            {"0,99 €", 99, "0,99 €"}}) {
    const StorePrice price = StorePrice::read(product, store);
    EXPECT_EQ(price.number, number) << store;
    EXPECT_EQ(price.mark, mark) << store;
  }
}

// ---- the store -------------------------------------------------------------------------------

class Store : public Shopping {};
ON_BOTH_PHONES(Store);

TEST_P(Store, PacksThePassAndASetAreBought) {
  startAtHome({{"hold", {METAL, 0, 0}}, {"hold", {MONEY, 0, 999'980'000}}, {"quietMissions"}});
  enterShop();
  look("menu");
  openEntry(0);
  look("metal");
  onPhone::setTrouble(phone::Trouble::REFUSE);
  tap(row("×21"), "buyButton");
  tap("btn0");
  run(1);
  EXPECT_FALSE(shows("btn0")) << "a cancelled purchase shows nothing";
  onPhone::setTrouble(phone::Trouble::REFUSE, false);
  tap(row("×21"), "buyButton");
  tap("btn0");
  takeItems();
  EXPECT_EQ(player().getMetal(), 21);
  row("×10");
  tap(row("×50"), "buyButton");
  tap("btn0");
  takeItems();
  EXPECT_EQ(player().getMetal(), 71);
  EXPECT_FALSE(shows(row("×45"), "firstGroup"));

  tap(row("%noticeMonthly.title"), "detailBtn");
  look("pass-detail");
  tap("closeBtn");
  waitUntilGone("closeBtn");
  tap(row("%noticeMonthly.title"), "buyBtn");
  settle();
  EXPECT_EQ(player().getRemainingMonthlyPremiumBonusDate(), 30);
  row("%noticeMonthly.title");
  look("metal-bought");
  EXPECT_FALSE(isEnabled("buyBtn"));
  tap("btn_back");

  openEntry(1);
  look("money");
  tap(row("55,000"), "buyButton");
  read("moneyShop.over.desc");
  goBack();
  tap(row("10,000"), "buyButton");
  settle();
  EXPECT_EQ(player().getMoney(), 999'990'000);
  tap("btn_back");

  tap(row("%shop.sets"), "itemContainer");
  look("useful");
  for (int32_t left = 3; left > 0; --left) {
    tap("buyBtn");
    takeItems();
  }
  row("setitem.not.buyable");
  look("sold-out");
  EXPECT_FALSE(isEnabled("buyBtn"));
  expectSameStock();
  restartAtHome();
  EXPECT_FALSE(player().isPurchasableMonthlyPremiumBonus());
}

TEST_P(Store, ThePassPaysDailyAndIsOfferedAgainAtItsEnd) {
  startAtHome({{"pass", 1}, {"quietMissions"}});
  EXPECT_TRUE(player().existsUnreadInfoOrPresent());
  quit();
  passTime(days(30));
  restartAtHome();
  arriveAt<NoticeMonthlyDialog>();
  EXPECT_TRUE(player().isNoticeMonthlyBonus());
  look("notice");
  tap("buyBtn");
  takeItems();
  leave<NoticeMonthlyDialog>();
  EXPECT_FALSE(player().isPurchasableMonthlyPremiumBonus());
  EXPECT_FALSE(player().isNoticeMonthlyBonus());
}

TEST_P(Store, WhatCantBeNotedIsntSold) {
  startAtHome({{"hold", {METAL, 0, 0}}, {"quietMissions"}});
  openMetalShop();
  announce("can't be written");
  for (const bool isFull : {true, false}) {
    const auto disk = isFull ? std::make_unique<FullDisk>(0) : nullptr;
    tap(row("×21"), "buyButton");
    tap("btn0");
    if (!isFull) takeItems();
    settle();
    EXPECT_EQ(player().getMetal(), isFull ? 0 : 21);
  }
}

/// A pack with a present is paid, and something goes wrong.
class Paid : public Shopping {
 protected:
  void SetUp() override {
    startAtHome({{"hold", {METAL, 0, 0}}, {"hold", {USEFUL, TICKET, 0}}, {"quietMissions"}});
    enterShop();
    openMetalShop();
    tap(row("×50"), "buyButton");
    reach("btn0");
  }
  int32_t uploads() const {
    return sent(Words::GENERAL_PURCHASE) + sent(Words::GENERAL_PURCHASE_CHECK);
  }
  files::path settings() const { return folder() + "/phone/storage/stores/yolkmote_storage"; }
  void payUntilUploaded() {
    tap("btn0");
    until("the upload", [this] { return uploads() > 0; });
  }
  void comeHomeAndTake(bool showsItems) {
    read("receipt.pending");
    goBack();
    if (showsItems) takeItems();
    openMetalShop();
    EXPECT_FALSE(shows(row("×45"), "firstGroup")) << "the present came with it";
    goBack();
    leave<MetalShopDialog_Yolkmote>();
  }
  void expectOnePack() {
    settle();
    EXPECT_EQ(player().getMetal(), 50);
    EXPECT_EQ(player().getNumItem(USEFUL, TICKET), 2);
    expectSameStock();
    const int32_t before = uploads();
    restartAtHome();
    openMetalShop();
    EXPECT_EQ(uploads(), before) << "store and device hold no receipt";
    tap(row("×45"), "buyButton");
    until("the same pack once more", [] { return player().getMetal() == 95; });
  }
};
ON_BOTH_PHONES(Paid);

TEST_P(Paid, AndTheGameIsKilledBeforeTheUploadArrives) {
  stopServer();
  payUntilUploaded();
  kill();
  server.start();
  restartAtHome();
  comeHomeAndTake(true);
  expectOnePack();
}

TEST_P(Paid, AndTheAnswerIsLostAndTheGameKilled) {
  loseAnswers();
  payUntilUploaded();
  run(1);
  kill();
  restartAtHome();
  comeHomeAndTake(false);
  expectOnePack();
}

TEST_P(Paid, AndTheAnswerIsLostAndTheSessionCloses) {
  announce("error response");
  loseAnswers();
  payUntilUploaded();
  run(1);
  closeSessions();
  run(20);
  if (shows("btn0")) tap("btn0");
  row("×45");
  expectOnePack();
}

TEST_P(Paid, AndTheStoreIsBusy) {
  order({{"storeBusy", 1}});
  payUntilUploaded();
  if (device.phone == "android") {
    read("receipt.error.again");
    tap("btn1");
  }
  read(device.phone == "android" ? "receipt.error.failed" : "receipt.error.21005");
  tap("btn0");
  run(1);
  tap("roomButton");
  comeHomeAndTake(true);
  expectOnePack();
}

TEST_P(Paid, AndArrivesAtTheOfferThatLacksIt) {
  order({{"storeBusy", 1}});
  payUntilUploaded();
  if (device.phone == "android") tap("btn1");
  tap("btn0");
  tap("btn_back");
  leave<MetalShopDialog_Yolkmote>();
  CookingRetryDialog::show(50, {});
  tap("chargeButton");
  read("receipt.pending");
  goBack();
  takeItems();
  arriveAt<MetalShopDialog_Yolkmote>();
  goBack();
  leave<MetalShopDialog_Yolkmote>();
  reach("btn_ok");
}

TEST_P(Paid, AndTheSettingsAreLostWithTheReceipt) {
  stopServer();
  const files::path older = folder() + "/settings";
  files::copy(settings(), older);
  payUntilUploaded();
  kill();
  files::rename(older, settings());
  server.start();
  restartAtHome();
  comeHomeAndTake(true);
  expectOnePack();
}

TEST_P(Paid, AndNothingCanBeSavedAndTheGameIsKilled) {
  announce("yolkmote_storage");
  stopServer();
  // A folder in the place of the settings can be neither read nor replaced.
  const files::path kept = folder() + "/settings", settings = this->settings();
  files::rename(settings, kept);
  files::create_directories(settings / "full");
  payUntilUploaded();
  kill();
  files::remove_all(settings);
  files::rename(kept, settings);
  server.start();
  restartAtHome();
  comeHomeAndTake(true);
  expectOnePack();
}

TEST_P(Paid, AndThePlayerLeavesTheItemsByTheRoomButton) {
  payUntilUploaded();
  read("setitem.buy.msg");
  tap("roomButton");
  leave<MetalShopDialog_Yolkmote>();
  expectOnePack();
}

// ---- goods -----------------------------------------------------------------------------------

class Shelves : public Shopping {};
ON_DEVICES(Shelves, Device{"none", "ja"}, Device{"ios", "en"});

TEST_P(Shelves, EachSellsSomething) {
  startAtHome({{"hold", {METAL, 0, 0}}, {"hold", {USEFUL, 1, 99'999}}, {"quietMissions"}});
  enterShop();
  struct Shelf {
    int32_t type, tile;
  };
  for (const auto& [type, tile] : {Shelf{3, 3}, {5, 2}, {6, 2}}) {
    const int32_t money = player().getMoney();
    openEntry(type);
    tap(row("list", tile), "itemContainer");
    look("purchase-" + std::to_string(type));
    doubleTap("buyButton");
    leave<PurchaseShopDialog>();
    look("shelf-" + std::to_string(type));
    EXPECT_LT(player().getMoney(), money);
    goBack();
    leave<ItemShopDialog_Yolkmote>();
  }
  EXPECT_EQ(sent(Words::PURCHASE_ITEM), 3);

  openEntry(4);
  row("list", 2);
  look("shelf-4");
  goBack();
  leave<ItemShopDialog_Yolkmote>();
  openEntry(6);
  tap(row("list", 4), "itemContainer");
  read("common.unlock.cond");
  look("locked");
  tap("btn_back");
  leave<PurchaseShopDialog>();
  goBack();
  leave<ItemShopDialog_Yolkmote>();

  openEntry(3);
  tap(row("list", 2), "itemContainer");
  look("too-little-metal");
  EXPECT_FALSE(isEnabled("buyButton"));
  tap("purchaseButton");
  arriveAt<MetalShopDialog_Yolkmote>();
  if (device.phone == "none") return look("no-store");
  tap(row("×141"), "buyButton");
  tap("btn0");
  takeItems();
  goBack();
  leave<MetalShopDialog_Yolkmote>();
  loseAnswers(2);
  tap("buyButton");
  tap("%dialog.button.retry");
  leave<PurchaseShopDialog>();
  EXPECT_EQ(player().getMetal(), 136);
}

TEST_P(Shelves, ASetListsItsItemsAlsoWhatHeOwns) {
  constexpr int32_t ROOMS = 4, ROOM = 9;
  startAtHome({{"give", {ROOM, 3, 1}}, {"quietMissions"}});
  enterShop();
  openEntry(ROOMS);
  read("setitem.desc");
  look("set");
  tap(row("list", 0), "detailBtn");
  read("common.msg.getitems");
  for (const int32_t index : {0, 1}) EXPECT_EQ(textOf(see(row("list", index), "lblNum")), "1");
  look("set-details");
}

class ShopTalk : public Shopping {
 protected:
  void followToTheBook() {
    enterShop();
    listen();
    look("utensils");
    openEntry(2);
    listen();
    look("book");
    tap(row("list", 2), "itemContainer");
    arriveAt<PurchaseShopDialog>();
    listen();
  }
};
ON_DEVICES(ShopTalk, Device{"android", "ja"}, Device{"none", "en"});

TEST_P(ShopTalk, TheFirstShoppingEndsWithTheBookHoweverOftenTheGameIsKilled) {
  startAtTitle({{"step", 7},
                {"notices", 2},
                {"notice", {2, 0}},
                {"hold", {MONEY, 0, 100}},
                {"quietMissions"}});
  logIn();
  followToTheBook();
  look("buy");
  EXPECT_EQ(player().getMoney(), 300);
  kill();
  restartAtHome();
  followToTheBook();
  tap("buyButton");
  leave<PurchaseShopDialog>();
  kill();
  restartAtHome();
  UserDataWrapper::kitchenwarePart().addNewlyActivatedKitchenware(2);
  followToTheBook();
  tap("buyButton");
  arriveAt<AcquiredKitchenwareDialog>();
  tap("btn_back");
  leave<PurchaseShopDialog>();
  listen();
  leave<GuideTalkPanel>();
  EXPECT_EQ(player().getMoney(), 0);
  EXPECT_EQ(player().getNumItem(UTENSIL, 1), 1);
  EXPECT_TRUE(player().isDoneNoticeFlag(2));
  goBack();
  leave<ItemShopDialog_Yolkmote>();
  openEntry(3);
}

TEST_P(ShopTalk, NobodyIsLedToWhatIsNoLongerSold) {
  startAtTitle({{"step", 7},
                {"notices", 2},
                {"notice", {2, 0}},
                {"notice", {15, 1}},
                {"notice", {22, 1}},
                {"quietMissions"}});
  const_cast<GameDef&>(GameSetting::def()).rule->shopItems = {0, 1, 3};
  logIn();
  enterShop();
  settle();
  EXPECT_FALSE(opened<GuideTalkPanel>());
  goBack();
  leave<ShopScene_Yolkmote>();
}

TEST_P(ShopTalk, TheGuidePointsAtUtensilsAndPraisesWhoHasThem) {
  startAtTitle({{"step", 7},
                {"notices", 2},
                {"notice", {15, 1}},
                {"notice", {16, 0}},
                {"hold", {MONEY, 0, 600}},
                {"quietMissions"}});
  logIn();
  for (const int32_t notice : {15, 22}) {
    listen();
    enterShop();
    listen();
    openEntry(2);
    run(3);
    glimpse("notice-" + std::to_string(notice));
    listen();
    leave<GuideTalkPanel>();
    EXPECT_TRUE(player().isDoneNoticeFlag(notice));
    if (notice == 22) break;
    tap(row("list", 4), "itemContainer");
    tap("buyButton");
    leave<PurchaseShopDialog>();
    listen();
    EXPECT_TRUE(player().isDoneNoticeFlag(16));
    order({{"notice", {22, 1}}});
    tap("roomButton");
  }
}

}  // namespace
