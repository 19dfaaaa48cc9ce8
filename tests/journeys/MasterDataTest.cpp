/*
 * Changes the master data under a running game and checks that the game loads it and that open
 * screens, lists and possessions survive entries that vanish. A test either announces a bare
 * version number, serves a changed copy to the game alone, or has the server publish it for both
 * sides. The latter two send a ping and wait until GameSetting holds the new version before the
 * test goes on. Changes add up, because each copy is made from the data in use at that moment.
 */
#include "data/GameSetting.h"
#include "data/compati/CompatibleDataIO.h"
#include "data/compati/TuvServletConstants.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "journeys/Journey.h"
#include "net/HttpConnector.h"
#include "net/PacketUtil.h"
#include "scene/home/HomeScene.h"
#include "scene/kitchen/CookingScene.h"
#include "scene/profile/ProfileScene.h"
#include "scene/shop/ItemShopDialog_Yolkmote.h"
#include "scene/shop/PurchaseShopDialog.h"
#include "scene/shop/ShopScene_Yolkmote.h"
#include "scene/title/TitleScene.h"
#include "support/TestFolder.h"
#include "ui/share/WantedShareDialog.h"

namespace {

using yolkmote::GameDef;
using yolkmote::GameSetting;

/// The server gets newer master data at different moments of the player's day.
class MasterDataTest : public Journey {
 protected:
  // Only tells the server which number to announce and doesn't wait for the game. The test has to
  // bring about the reload itself.
  void publish(int32_t version) { server.order({{"version", std::to_string(version)}}); }
  static int32_t version() { return GameSetting::def().version; }
  /// The game gets a version that its makers have changed. The server plays on by the old one.
  void publish(const std::function<void(GameDef&)>& change) {
    const auto def = copyOfCurrent();
    change(*def);
    // The number goes up before encoding, so that the file's content, its name and the announced
    // version agree. With version 5 in use, the game fetches the file for 6.
    publish(++def->version);
    const std::string file = "setting.dat." + std::to_string(def->version) + ".20";
    // The page is in place before the ping in awaitVersion goes out, since the answer to it may
    // make the game fetch the file at once.
    http.pages[server.url() + "/ykm/static/setting/" + file] = encoded(def);
    awaitVersion(def->version);
  }
  /// The server plays by it, too.
  void publishForAll(const std::function<void(GameDef&)>& change) {
    const auto def = copyOfCurrent();
    change(*def);
    const std::string file = encoded(def);
    package_.write("rsrc/setting/0.dat", {file.begin(), file.end()});
    server.order({{"publish", package_.place()}});
    // Unlike above, the copy keeps its number and the server counts up when it publishes: a
    // package made from version 5 arrives as 6.
    awaitVersion(def->version + 1);
  }

 private:
  // The game learns of a new version from an answer, so a ping is sent to get one. settle then
  // lets the reload's remaining work end before the screens are used again.
  void awaitVersion(int32_t next) {
    yolkmote::HttpConnector::main().sendRequest(
        yolkmote::PacketUtil::create(yolkmote::TuvServletConstants::GENERAL_PING));
    until("the reload", [&] { return version() == next; });
    settle();
  }
  // The string is only a container for raw bytes, which may include zeros, so it is built from a
  // range and not from a C string.
  static std::string encoded(const yolkmote::Ptr<GameDef>& def) {
    yolkmote::ByteWriter out;
    yolkmote::CompatibleDataIO::write(out, def);
    const auto bytes = out.take();
    return {bytes.begin(), bytes.end()};
  }
  // Writing and reading back gives a deep copy. Copying GameDef alone would share the objects its
  // maps point to, and a change to a price, say, would reach the data in use without any reload.
  static yolkmote::Ptr<GameDef> copyOfCurrent() {
    const std::string bytes = encoded(std::make_shared<GameDef>(GameSetting::def()));
    return GameSetting::decode({bytes.begin(), bytes.end()});
  }

  TestFolder package_;
};

TEST_F(MasterDataTest, newerDataArrivesAtTheStartAtTheLoginAndInTheGame) {
  startAtTitle({{"veteran"}});
  const int32_t packaged = version();

  publish(packaged + 1);
  run(4);
  tap("imgTap");
  arriveAt<yolkmote::HomeScene>();
  EXPECT_EQ(version(), packaged + 1);

  publish(packaged + 2);
  // The same request as in awaitVersion, but with a number in it.
  yolkmote::HttpConnector::main().sendRequest(
      yolkmote::PacketUtil::createWithInt(yolkmote::TuvServletConstants::GENERAL_PING, 0));
  until("the reload", [&] { return version() == packaged + 2; });
  settle();

  publish(packaged + 3);
  launch();
  arriveAt<yolkmote::TitleScene>();
  EXPECT_EQ(version(), packaged + 3);
  // Without a server, the newest copy is still there.
  quit();
  stopServer();
  // Empties the settings in memory, so that the version found after the launch can only come from
  // the copy kept on the device.
  GameSetting::install(std::make_shared<yolkmote::GameDef>());
  launch();
  arriveAt<yolkmote::TitleScene>();
  EXPECT_EQ(version(), packaged + 3);
}

// Whatever a newer version takes out, an open screen goes on with what it was opened with.

TEST_F(MasterDataTest, theRecipeBookKeepsItsNotesAndDishes) {
  startAtHome({{"veteran"}});
  tap("leftButton.ArrowButton");
  tap("kitchenware0.button");
  arriveAt<yolkmote::CookingScene>();
  // The note is held by its pointer, so its name can still be read after it has been taken out of
  // the map.
  const auto note = GameSetting::getRecipeNote(1);
  const int32_t dish = note->defaults->front();
  read(note->name);
  publish([](GameDef& def) { def.recipeNoteMap.erase(1); });
  tap(read(note->name));
  // The name has to be fetched before the next change, because the dish can't be looked up
  // afterwards.
  const std::string name = GameSetting::getYolkmote(dish)->name;
  read(name);
  publish([&](GameDef& def) { def.yolkmoteMap.erase(dish); });
  run(0.5);
  tap(read(name));
  reach("btn_cooking");
  look("a-dish-that-is-gone");
}

TEST_F(MasterDataTest, aShelfSellsAtTheNewPriceOrAsListedWhenThereIsNone) {
  startAtHome({{"veteran"}, {"quietMissions"}});
  tap("shopButton");
  arriveAt<yolkmote::ShopScene_Yolkmote>();
  tap(row("shop.entry.6"), "itemContainer");
  // Finds the row while the old prices are in use, so that the shelf is already filled when they
  // change.
  row("list", 2);
  publish([](GameDef& def) {
    for (const auto& [id, stamp] : def.stampMap) {
      // Stamps without a price stay without one. The change goes through the pointers in the map,
      // which belong to the copy.
      if (stamp->price) stamp->price->num = 123;
    }
  });
  tap(row("list", 2), "itemContainer");
  read("123");
  goBack();
  publish([](GameDef& def) {
    for (const auto& [id, stamp] : def.stampMap) stamp->price = nullptr;
  });
  // Without a price in the data, the shelf falls back on the one it was listed with. The money
  // must therefore go down, though the test leaves open by how much.
  const int32_t money = yolkmote::player().getMoney();
  tap(row("list", 2), "itemContainer");
  look("a-price-that-is-gone");
  tap("buyButton");
  leave<yolkmote::PurchaseShopDialog>();
  EXPECT_LT(yolkmote::player().getMoney(), money);
}

TEST_F(MasterDataTest, aWishThatIsGoneIsNotShared) {
  startAtHome({{"veteran"}, {"want", {0, 6}}, {"want", {1, 7}}});
  for (const int32_t gone : {6, 7}) {
    // The second round starts from data that already lacks 6. After the first, the wish for 7 is
    // left and can be shared; after the second, none is, and a caution comes instead.
    publish([&](GameDef& def) { def.yolkmoteMap.erase(gone); });
    restartAtHome();
    tap("profileButton");
    arriveAt<yolkmote::ProfileScene>();
    tap("shareButton");
    gone == 6 ? see("WantedShareDialog") : read("profile.caution.0want");
    goBack();
    goBack();
  }
}

TEST_F(MasterDataTest, aListOffersWhatThereStillIs) {
  struct Offer {
    std::vector<const char*> way;
    std::string name;
  };
  startAtHome({{"veteran"}, {"quietMissions"}});
  // The names are copied here, before anything is erased, as the second round couldn't look them
  // up any more.
  const Offer offers[] = {
      {{"usefulButton", "btn_tab1"}, GameSetting::getUseful(2)->name},
      {{"usefulButton", "btn_tab0"}, GameSetting::getDecoration(2)->name},
      {{"usefulButton", "btn_tab0", "decorationButton"}, GameSetting::getDecoration(2)->name},
      {{"profileButton", "wanted0.button"}, GameSetting::getYolkmote(2)->getWrappedName()},
      {{"profileButton", "btnComment"}, GameSetting::getComment(2)}};
  // The first round proves that each way really leads to a list with the name in it. Without it,
  // the absence in the second round would prove nothing.
  for (const bool isGone : {false, true}) {
    if (isGone) {
      publish([](GameDef& def) {
        def.usefulMap.erase(2);
        def.decorationMap.erase(2);
        def.yolkmoteMap.erase(2);
        def.commentMap.erase(2);
      });
    }
    for (const auto& [way, name] : offers) {
      for (const char* button : way) tap(button);
      settle();
      EXPECT_EQ(says(name), !isGone) << name;
      // Home may be open beneath other scenes, so it has to be the front one before the next way
      // begins.
      goBackUntil("home",
                  [] { return opened<yolkmote::HomeScene>() == yolkmote::Engine::frontScene(); });
    }
  }
}

TEST_F(MasterDataTest, whatIsTakenOutStaysWithItsOwner) {
  constexpr int32_t ROOM = 2, NOTE = 7, DISH = 6;
  startAtHome({{"veteran"}, {"cooked", DISH}, {"give", {5, NOTE, 1}}, {"quietMissions"}});
  const std::string room = GameSetting::getDecoration(ROOM)->name,
                    note = GameSetting::getRecipeNote(NOTE)->name,
                    dish = GameSetting::getYolkmote(DISH)->getWrappedName();
  // The server takes them out as well, so it must still be able to tell the owner about them after
  // the restart.
  publishForAll([&](GameDef& def) {
    def.decorationMap.erase(ROOM);
    def.recipeNoteMap.erase(NOTE);
    // This list and the defaults below are replaced so that neither refers to the erased note 7 or
    // dish 6. The owner can then see them only because they are his.
    def.kitchenwareMap.at(1)->recipeNoteIds = std::vector<int32_t>{1};
    def.yolkmoteMap.erase(DISH);
    def.recipeNoteMap.at(1)->defaults = std::vector<int32_t>{1, 3};
  });
  restartAtHome();
  tap("usefulButton");
  tap("btn_tab0");
  read(room);
  goBack();
  tap("collectionButton");
  tap("btn_tab3");
  read(dish);
  look("a-creature-that-is-gone");
  goBack();
  tap("leftButton.ArrowButton");
  tap("kitchenware0.button");
  arriveAt<yolkmote::CookingScene>();
  tap(read(note));
  look("a-note-that-is-gone");
}

TEST_F(MasterDataTest, aRoomIsNamedByItsId) {
  startAtHome({{"veteran"}});
  publish([](GameDef& def) {
    // Moves each resource number away from the id, so room 2 gets 102. A room found by that number
    // instead of its id would look different.
    for (const auto& [id, room] : def.decorationMap) room->rsrc = 100 + id;
  });
  restartAtHome();
  look("room");
}

TEST_F(MasterDataTest, whatIsRefusedForNewerDataLeadsHome) {
  startAtHome();
  // The number alone is raised and the game isn't told yet, so it still plays by the old data when
  // the shop refuses it.
  publish(version() + 1);
  announce("error response");
  order({{"refuse", yolkmote::TuvServletConstants::GENERAL_ENTER_SHOP}});
  tap("shopButton");
  read("error.msg.timeout");
  look("an-offer-that-is-gone");
  tap("btn0");
  settle();
  EXPECT_TRUE(opened<yolkmote::HomeScene>());
}

}  // namespace
