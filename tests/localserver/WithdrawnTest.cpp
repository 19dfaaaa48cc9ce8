// Newer master data may take out what players have, have paid for or have earned.
#include <gmock/gmock.h>

#include <list>
#include <thread>

#include "data/GameSetting.h"
#include "data/compati/CompatibleDataIO.h"
#include "data/compati/ItemParam.h"
#include "data/compati/Mails.h"
#include "data/compati/OwnedData.h"
#include "data/compati/ProgressData.h"
#include "data/compati/Results.h"
#include "data/compati/ValueLists.h"
#include "localserver/OnePlayer.h"
#include "platform/runtime/Crypto.h"

using runtime::always;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Kind = ItemKinds;
using Change = std::function<void(GameDef&)>;

constexpr int32_t BOARD = 0;
const std::string NEWCOMER(36, 'n');

class Withdrawn : public OnePlayer {
 protected:
  Withdrawn() { order({{"veteran", ""}, {"quietMissions", ""}}); }

  static Ptr<GameDef> packaged(const std::string& file) {
    return GameSetting::decode(*runtime::Folder("build/package").read(file));
  }
  /// The place of a package with other master data.
  const std::string& packageWith(const Change& change) {
    const TestFolder& package = packages_.emplace_back();
    for (const char* file : {"rsrc/setting/0.dat", "rsrc/setting/0.en.dat"}) {
      const auto def = packaged(file);
      change(*def);
      ByteWriter out;
      CompatibleDataIO::write(out, def);
      package.write(file, runtime::deflate(out.bytes()));
    }
    return package.place();
  }
  void publish(const Change& change) { order({{"publish", packageWith(change)}}); }

  static Ptr<GameDef> download(const LocalServer& server, const std::string& language = "") {
    Bytes file;
    const auto call =
        runtime::http().get(server.url() + "/ykm/static/setting/setting.dat." + language + "1.20",
                            always([&](const runtime::HttpAnswer& answer) { file = answer.body; }));
    while (!call->ended()) {
      runtime::http().update();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return GameSetting::decode(file);
  }
  std::vector<Ints> presents() {
    std::vector<Ints> items;
    for (const auto& mail :
         toRecords<SystemMailData>(ask(Words::GENERAL_GET_AVAILABLE_SYSTEM_MAILS)))
      items.push_back({mail->item->kind, mail->item->id, mail->item->num});
    return items;
  }
  /// Answers the first word of the server's.
  int32_t buy(const std::string& product) {
    const std::string receipt =
        R"({"orderId": ")" + std::to_string(++orders_) + R"(", "productId": ")" + product + "\"}";
    return ask(packet(Words::GENERAL_PURCHASE, {}, receipt)).at(0).at(0).asInt();
  }

 private:
  std::list<TestFolder> packages_;
  int32_t orders_ = 0;
};

void eraseGoods(GameDef& def) {
  def.usefulMap.erase(2);
  def.decorationMap.erase(2);
  def.avatarMap.erase(3);
  def.stampMap.erase(1);
  def.utensilMap.erase(3);
  def.commentMap.erase(2);
  def.recipeNoteMap.erase(7);
  def.kitchenwareMap.at(1)->recipeNoteIds = Ints{1};
  for (const int32_t creature : {6, 25, 26, 27}) def.yolkmoteMap.erase(creature);
  def.recipeNoteMap.at(1)->defaults = Ints{1, 3};
}

TEST_F(Withdrawn, GoodsStayWithWhoeverHasThem) {
  order({{"give", "5,7,1"}, {"cooked", "6"}, {"want", "1,6"}, {"present", "11,1,4"}});
  order({{"hold", "0,0,9999"}, {"hold", "8,2,3"}});
  ask(Words::COOKING_START, {1, 6, 0});
  ask(Words::COLLECTION_PLACE, {6});
  ask(Words::HOME_DECORATION_CHANGE, {2});
  ask(Words::PROFILE_SET_AVATAR, {3, TuvConstants::SNS_NONE});
  const auto before = record();
  publish(eraseGoods);
  const auto after = record();
  EXPECT_EQ(after->kitchenwareMap.at(BOARD)->yolkmoteId, 6);
  EXPECT_EQ(after->wantedYolkmotes->at(1)->id, 6);
  EXPECT_EQ(after->placedYolkmoteId, 6);
  EXPECT_EQ(after->decorationId, 2);
  EXPECT_EQ(after->avatar, 3);
  EXPECT_THAT(presents(), ElementsAre(Ints{Kind::KIND_STAMP, 1, 4}));
  EXPECT_EQ(ask(Words::GENERAL_GET_PRESENT_BULK).at(1).size(), 1);
  ask(Words::GENERAL_USE_USEFUL, {2});
  EXPECT_EQ(record()->usefulMap.at(2)->num, 2);
  // The recipes of a note that he has bought, and those that a note has lost.
  for (const auto& [note, creature] : {std::pair{7, 25}, {1, 6}}) {
    ask(Words::COOKING_CANCEL, {BOARD});
    ask(Words::COOKING_START, {note, creature, 0});
  }

  // No shop sells them, and nobody else gets them.
  EXPECT_THROW(ask(Words::PURCHASE_ITEM, {2, Kind::KIND_USEFUL, 1}), std::runtime_error);
  server.order({{"player", NEWCOMER}, {"veteran", ""}, {"rank", "9"}});
  const auto other = server.order({{"player", NEWCOMER}, {"record", ""}}).as<UserData>();
  EXPECT_FALSE(other->recipeNoteMap.at(7)->visible);
  EXPECT_FALSE(other->yolkmoteMap.contains(6));
}

TEST_F(Withdrawn, GoodsKeepTheirNamesInEveryLanguage) {
  publish(eraseGoods);
  publish(eraseGoods);
  for (const std::string language : {"", "en."}) {
    const auto now = download(server, language),
               before = packaged("rsrc/setting/0." + language + "dat");
    EXPECT_EQ(now->decorationMap.at(2)->name, before->decorationMap.at(2)->name);
    EXPECT_EQ(now->decorationMap.at(2)->price, nullptr);
    EXPECT_EQ(now->recipeNoteMap.at(7)->name, before->recipeNoteMap.at(7)->name);
    EXPECT_THAT(*now->kitchenwareMap.at(1)->recipeNoteIds, ElementsAre(1, 7));
    EXPECT_TRUE(now->recipeNoteMap.at(1)->existsInRecipe(6));
    EXPECT_EQ(now->yolkmoteMap.at(6)->type, YolkmoteDef::TYPE_EVENT);
  }
  // What comes back is as it was.
  publish([](GameDef&) {});
  EXPECT_NE(download(server)->decorationMap.at(2)->price, nullptr);
  EXPECT_EQ(download(server)->yolkmoteMap.at(6)->type, YolkmoteDef::TYPE_NUMBERING);
}

/// What the server does when it finds the data of an earlier one, or its notes were lost.
TEST_F(Withdrawn, WhatNobodyKnowsLeavesItsPlace) {
  order({{"cooked", "6"}, {"want", "1,6"}, {"present", "7,6,1"}});
  ask(Words::COOKING_START, {1, 6, 0});
  ask(Words::COLLECTION_PLACE, {6});
  ask(Words::HOME_DECORATION_CHANGE, {2});
  ask(Words::PROFILE_SET_AVATAR, {3, TuvConstants::SNS_NONE});
  const std::string newer = packageWith(eraseGoods);
  const runtime::Folder notes = folder.folder("issued/rsrc/setting");
  enum Notes { WHOLE, ONE_IS_CUT, GONE };
  for (const Notes state : {WHOLE, ONE_IS_CUT, GONE}) {
    SCOPED_TRACE(state);
    server.stop();
    if (state == ONE_IS_CUT) notes.write("0.dat", {0x78, 0xDA, 1});
    if (state == GONE) notes.remove("0.dat"), notes.remove("0.en.dat");
    const LocalServer later({.data = folder.place(), .package = newer});
    later.order({{"now", std::to_string(START)}});
    const auto player = later.order({{"player", ME}, {"record", ""}}).as<UserData>();
    const bool isKnown = state != GONE;
    EXPECT_EQ(download(later)->version != packaged("rsrc/setting/0.dat")->version, isKnown)
        << "the game has the package's own data already";
    EXPECT_EQ(player->kitchenwareMap.at(BOARD)->isCooking(), isKnown);
    EXPECT_EQ(player->wantedYolkmotes->at(1)->id, isKnown ? 6 : 0);
    EXPECT_EQ(player->placedYolkmoteId == 6, isKnown);
    EXPECT_EQ(player->decorationId == 2, isKnown);
    EXPECT_EQ(player->avatar == 3, isKnown);
    if (isKnown) continue;
    const Value taken = later.ask(ME, packet(Words::GENERAL_GET_PRESENT_BULK)).at(0).at(1);
    EXPECT_EQ(taken.at(0).as<SystemMailData>()->item->kind, Kind::KIND_SUB_METAL);
    EXPECT_EQ(taken.at(1).as<SystemMailData>()->item->num, 10) << "what the dish had cost";
  }
}

TEST_F(Withdrawn, AServerThatCanNoteNothingStartsAllTheSame) {
  server.stop();
  folder.remove("issued");
  folder.write("issued", {0});  // no folder can have this name now
  server.start();
  EXPECT_EQ(record()->rank, 8);
}

TEST_F(Withdrawn, APackIsCreditedThoughItIsSoldNoMore) {
  const Change changes[] = {[](GameDef& def) {
                              def.metalShopTable.clear();
                              def.setItemMap.clear();
                              def.monthlyPremiumBonusTable.clear();
                            },
                            // Others take their places.
                            [](GameDef& def) {
                              def.metalShopTable.at(2)->items->at(0)->product_id = "new.metal";
                              def.setItemMap.at(3)->chargeItem->product_id = "new.set";
                              def.setItemMap.at(3)->items->clear();
                              def.monthlyPremiumBonusTable.at(1)->item->product_id = "new.monthly";
                            }};
  for (const Change& change : changes) {
    publish(change);
    const auto before = record();
    for (const char* product : {"yolkmote.metal.1", "yolkmote.set.lucky", "yolkmote.monthly"})
      EXPECT_EQ(buy(product), 0) << product;
    EXPECT_EQ(record()->chargeMetal, before->chargeMetal + 10 + 30);
    EXPECT_EQ(record()->usefulMap.at(4)->num, before->usefulMap.at(4)->num + 3);
  }
  EXPECT_EQ(record()->finishMonthlyPremiumBonusTimeSec,
            (START - 1'262'271'600'000) / 1000 + 60 * DAY / 1000 - 10);
}

TEST_F(Withdrawn, APackThatChangedIsCreditedAsItIsSoldNow) {
  const int32_t metal = record()->chargeMetal;
  publish([](GameDef& def) {
    def.metalShopTable.at(2)->items->at(0)->value = 77;
    def.metalShopTable.at(2)->items->pop_back();
  });
  buy("yolkmote.metal.1");
  EXPECT_EQ(record()->chargeMetal, metal + 77);
}

TEST_F(Withdrawn, ANoteThatGrowsTeachesItsOwners) {
  constexpr int32_t NEXT = 25, TO_BE_EARNED = 26;
  publish([&](GameDef& def) {
    def.recipeNoteMap.at(1)->defaults->push_back(NEXT);
    def.recipeNoteMap.at(1)->appends = Ints{TO_BE_EARNED};
  });
  ask(Words::GENERAL_PING);
  const auto told = toRecords<YolkmoteData>(this->told(Words::RESPONSE_EXTRA_YOLKMOTE).at(1));
  for (const int32_t id : {NEXT, TO_BE_EARNED}) {
    const auto recipe = std::ranges::find(told, id, &YolkmoteData::id);
    ASSERT_NE(recipe, told.end()) << id;
    EXPECT_EQ((*recipe)->available, id == NEXT) << id;
    EXPECT_TRUE((*recipe)->unlocked) << id;
  }
  ask(Words::GENERAL_PING);
  EXPECT_TRUE(this->told(Words::RESPONSE_EXTRA_YOLKMOTE).isNull()) << "once";
  for (const int32_t id : {1, 3, 6, NEXT}) order({{"cooked", std::to_string(id)}});
  ask(Words::GENERAL_PING);
  EXPECT_TRUE(record()->yolkmoteMap.at(TO_BE_EARNED)->available);
}

TEST_F(Withdrawn, ARecipeOpensWhenNothingIsAskedForItAnyMore) {
  constexpr int32_t PRESENTED = 8;
  publish([&](GameDef& def) {
    def.yolkmoteMap.at(PRESENTED)->requiredYolkmotes = def.yolkmoteMap.at(4)->requiredYolkmotes;
  });
  order({{"give", "6,8,1"}});
  EXPECT_FALSE(record()->yolkmoteMap.at(PRESENTED)->unlocked);
  publish([](GameDef&) {});
  ask(Words::GENERAL_PING);
  EXPECT_TRUE(record()->yolkmoteMap.at(PRESENTED)->unlocked);
}

TEST_F(Withdrawn, APassKeepsTheTermsThatItWasSoldWith) {
  const auto metal = [&] {
    int32_t sum = 0;
    ask(Words::GENERAL_PING);
    for (const Ints& item : presents()) sum += item[2];
    ask(Words::GENERAL_GET_PRESENT_BULK);
    return sum;
  };
  buy("yolkmote.monthly");
  publish([](GameDef& def) { def.monthlyPremiumBonusTable.clear(); });
  setClock(4 * DAY);
  EXPECT_EQ(metal(), 5 * 3);
  publish([](GameDef& def) {
    def.monthlyPremiumBonusTable.at(1)->validDays = 8;
    def.monthlyPremiumBonusTable.at(1)->bonusItems->at(0)->num = 1;
  });
  setClock(9 * DAY);
  EXPECT_EQ(metal(), 5 * 3);
  buy("yolkmote.monthly");
  setClock(31 * DAY);
  EXPECT_EQ(metal(), 20 * 3 + 2);
  setClock(50 * DAY);
  EXPECT_EQ(metal(), 6);
}

TEST_F(Withdrawn, ARewardComesThoughItsReasonIsGone) {
  order({{"hold", "7,10,9"}, {"chance", "onceMore:0"}});
  logIn();
  ask(Words::RANKING_DELIVER, {1, 10, 9});
  ask(Words::GACHA_PLAY_FREE, {1});
  setClock(DAY);
  ask(Words::GENERAL_GET_PRESENT_BULK);
  order({{"deed", "1,200"}});
  publish([](GameDef& def) {
    for (const auto& [id, ranking] : def.rankingMap) {
      for (const auto& content : *ranking->content) content->type = 1;
    }
    def.rankingRewardMap.clear();
    def.missionMap.clear();
    def.gachaMap.clear();
    def.videoAdReward = nullptr;
  });
  ask(Words::GENERAL_PING);
  EXPECT_THAT(presents(), ElementsAre(Ints{Kind::KIND_MONEY, 0, 200})) << "for a mission";
  EXPECT_FALSE(ask(Words::HOME_VIDEO_AD_REWARD).isNull());
  EXPECT_FALSE(ask(Words::GACHA_PLAY_ONCE_MORE).isNull());
  EXPECT_EQ(ask(Words::RANKING_DELIVER, {1, 10, 0}).asInt(), Words::FAIL_RANKING_INVALID);
  EXPECT_TRUE(ask(Words::GENERAL_RANKING_INFO, {1}).isNull());
  ask(Words::GENERAL_GET_PRESENT_BULK);
  setClock(7 * DAY);
  EXPECT_THAT(presents(), ElementsAre(Ints{Kind::KIND_FREE_METAL, 0, 10})) << "for his place";
}

TEST_F(Withdrawn, NothingThatIsGoneEndsTheServer) {
  const Change changes[] = {
      [](GameDef& def) { def.friendly = nullptr; },
      [](GameDef& def) { *def.friendly = {}; },
      [](GameDef& def) { def.utensilMap.at(1)->price = nullptr; },
      [](GameDef& def) { def.shareBonusMap.clear(); },
  };
  for (const Change& change : changes) {
    publish(change);
    order({{"friendly", "0,10"}});
    server.order({{"player", NEWCOMER}, {"step", "7"}, {"notice", "2,1"}});
    server.ask(NEWCOMER, packet(Words::PACKET_SEND_MONEY_4PICTUREBOOK));
    ask(Words::PACKET_GET_SHARE_BONUS_PARAM);
  }
  EXPECT_TRUE(server.isRunning());
}

}  // namespace
