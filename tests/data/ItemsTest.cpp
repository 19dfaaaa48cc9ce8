/*
 * Checks what the player owns: currencies, items of every kind, the counters of the shop, the
 * monthly pass and money given to friends. Most tests log in with a small JSON record, call
 * player() and then read the totals or the raw user data. Definitions, where a test needs them,
 * are set before the login. The changes to currencies need the engine and the permanent menu, so
 * the fixture builds both for every test.
 */
#include "data/PlayerTest.h"
#include "data/compati/ItemParam.h"
#include "data/compati/OwnedData.h"
#include "data/compati/ShopDefs.h"
#include "data/player/GachaPart.h"
#include "data/player/StampPart.h"
#include "data/player/UsefulPart.h"
#include "engine/Engine.h"
#include "platform/runtime/Window.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"

namespace yolkmote {
namespace {

using testing::ElementsAre;
using testing::Optional;

/// Currencies change through the permanent menu, which is there from the title on.
class ItemsTest : public PlayerTest {
 protected:
  ItemsTest() {
    // The path is relative, so the tests have to run from the folder that holds build/package. It
    // is set before the engine and the menu are made.
    runtime::folders().package =
        runtime::Folder("build/package", runtime::Folder::Access::ReadOnly);
    Engine::init(window, {.initialScene = [] { return nullptr; }});
    ResidentMenuUI_Yolkmote::createAndSetup(loads);
  }
  ~ItemsTest() override {
    // The queue ends before the engine shuts down, and both happen while the window still exists,
    // since members are destroyed only after this body.
    loads->end();
    Engine::shutdown();
  }

  // The server's answer for something countable. Its kind is always 0, so what is added is decided
  // by the item that goes with it.
  static Value amount(int32_t num, int32_t id = 0) {
    return std::make_shared<ItemParam>(0, id, num);
  }
  // Bought metal, free metal, sub metal, bought money, free money: the tests compare by this
  // order.
  static Ints balances() {
    const UserData& data = *UserDataWrapper::data();
    return {data.chargeMetal, data.freeMetal, data.subMetal, data.chargeMoney, data.freeMoney};
  }

  runtime::Window window{{.title = "test"}};
  Ptr<TaskQueue> loads = std::make_shared<TaskQueue>();  ///< never started
};

TEST_F(ItemsTest, EveryKindIsAddedUsedAndCounted) {
  define(R"({"kitchenwareMap": {"5": {"id": 5, "type": 0}}})");
  login();
  // The pass brings two things: an amount of 4, which becomes bought metal, and the time 900 at
  // which it ends.
  const Value end = Value::List{amount(4), Value::List{900}};
  struct Case {
    int32_t kind;
    Value acquired;
    int32_t num, after;  // held after it was added, and after one was used
    bool has, hasMore;   // as many as were added, and one more
    bool addableBefore, addableAfter;
  };
  // Kinds that are counted go from 3 to 2 when one is used; stamps are the exception and stay at
  // 3. Things that are owned or not count as 1, are not used up, and satisfy hasItem() for any
  // number, so "one more" is true for them as well. Kinds that can't be held stay at 0.
  const Case cases[] = {
      {ItemParam::KIND_MONEY, amount(3), 3, 2, true, false, true, true},
      {ItemParam::KIND_FREE_METAL, amount(3), 3, 2, true, false, true, true},
      {ItemParam::KIND_CHARGE_METAL, amount(3), 3, 2, true, false, true, true},
      {ItemParam::KIND_SUB_METAL, record<ConvertParam>(R"({"num": 3})"), 3, 2, true, false, true,
       true},
      {ItemParam::KIND_KITCHENWARE,
       record<KitchenwareData>(R"({"type": 0, "paramMap": {"5": {"id": 5}}})"), 1, 1, true, true,
       true, false},
      {ItemParam::KIND_RECIPE_NOTE, record<RecipeNoteData>(R"({"id": 5})"), 1, 1, true, true, true,
       false},
      {ItemParam::KIND_YOLKMOTE, record<YolkmoteData>(R"({"id": 5, "num": 3})"), 3, 2, true, false,
       true, true},
      {ItemParam::KIND_RECIPE, record<YolkmoteData>(R"({"id": 5, "num": 3})"), 1, 1, true, true,
       false, false},
      {ItemParam::KIND_USEFUL, amount(3, 5), 3, 2, true, false, true, true},
      {ItemParam::KIND_DECORATION, record<DecorationData>(R"({"id": 5, "acquired": true})"), 1, 1,
       true, true, true, false},
      {ItemParam::KIND_UTENSIL, record<UtensilData>(R"({"id": 5, "acquired": true})"), 1, 1, true,
       true, true, false},
      {ItemParam::KIND_STAMP, amount(3, 5), 3, 3, true, false, true, true},
      {ItemParam::KIND_AVATAR, record<AvatarData>(R"({"id": 5, "acquired": true})"), 1, 1, true,
       true, true, false},
      {ItemParam::KIND_COMMENT, amount(0, 5), 1, 1, true, true, true, false},
      {ItemParam::KIND_CHARGE_MONEY, amount(3), 3, 2, true, false, true, true},
      {ItemParam::KIND_RANKING_POINT, amount(3), 0, 0, false, false, false, false},
      {ItemParam::KIND_ONLY_SHOW, amount(3), 0, 0, false, false, false, false},
      {ItemParam::KIND_SET_ITEM, amount(3), 0, 0, false, false, false, false},
      {ItemParam::KIND_MONTHLY_BONUS, end, 0, 0, false, false, true, false},
  };
  for (const Case& test : cases) {
    SCOPED_TRACE(test.kind);
    // Each currency alone, so that totals don't mix.
    for (const int32_t kind : {0, 1, 2, 14}) player().setItemNumAtParam(0, kind, 0);
    const ItemParam item(test.kind, 5, 3);
    EXPECT_EQ(player().isItemAddable(item), test.addableBefore);
    // Without the server's answer nothing may be added, even though the item itself says 3.
    player().addItem(item, nullptr);
    EXPECT_EQ(player().isItemAddable(item), test.addableBefore);
    player().addItem(item, test.acquired);
    EXPECT_EQ(player().getNumItem(test.kind, 5), test.num);
    EXPECT_EQ(player().hasItem(item), test.has);
    EXPECT_EQ(player().hasItem({test.kind, 5, 4}), test.hasMore);
    EXPECT_EQ(player().isItemAddable(item), test.addableAfter);
    player().useItem({test.kind, 5, 1});
    EXPECT_EQ(player().getNumItem(test.kind, 5), test.after);
  }
  // The pass is the last case and the currencies are cleared before each one, so exactly its own 4
  // remain.
  EXPECT_EQ(player().getChargeMetal(), 4) << "came with the pass";
  EXPECT_EQ(UserDataWrapper::data()->finishMonthlyPremiumBonusTimeSec, 900);
}

TEST_F(ItemsTest, BoughtCurrencyIsSpentFirst) {
  login(R"({"chargeMetal": 5, "freeMetal": 30, "subMetal": 7, "chargeMoney": 100,
            "freeMoney": 100})");
  EXPECT_EQ(player().getMetal(), 35);
  // The 100 of bought money go first and the other 50 come from the free money. Sub metal isn't
  // part of getMetal(), which is 5 + 30.
  player().consumeMoney(150);
  EXPECT_THAT(balances(), ElementsAre(5, 30, 7, 0, 50));
  // Though the kind says free metal, the 5 bought ones are taken first and only then 5 of the free
  // ones.
  player().useItem({ItemParam::KIND_FREE_METAL, 0, 10});
  EXPECT_THAT(balances(), ElementsAre(0, 25, 7, 0, 50));

  // What can't be done changes nothing.
  EXPECT_THROW(player().consumeMoney(51), std::runtime_error);
  // Only 25 are left. Zero and negative amounts are refused too, since a negative one would turn
  // spending into a gain.
  EXPECT_THROW(player().consumeMetal(26), std::runtime_error);
  EXPECT_THROW(player().consumeMetal(0), std::runtime_error);
  EXPECT_THROW(player().consumeMetal(-5), std::runtime_error);
  // Bought money is at 0, and the 50 of free money don't help out here.
  EXPECT_THROW(player().consumeChargeMoney(1), std::runtime_error);
  EXPECT_THROW(player().consumeSubMetal(8), std::runtime_error);
  EXPECT_THROW(player().addFreeMetal(0), std::runtime_error);
  EXPECT_THROW(player().addChargeMoney(-1), std::runtime_error);
  EXPECT_THAT(balances(), ElementsAre(0, 25, 7, 0, 50));
}

TEST_F(ItemsTest, LimitsHold) {
  login(R"({"chargeMetal": 9, "freeMetal": 999999990, "freeMoney": 999999998,
            "yolkmoteMap": {"1": {"id": 1, "num": 998}}, "usefulMap": {"1": {"id": 1, "num": 99998}},
            "stampMap": {"1": {"id": 1, "num": 2}}})");
  const auto addable = [](int32_t kind, int32_t num) {
    return player().isItemAddable({kind, 1, num});
  };
  // Bought and free metal together are at 999,999,999, the limit, so adding nothing is allowed and
  // adding one is not.
  EXPECT_TRUE(addable(ItemParam::KIND_FREE_METAL, 0));
  EXPECT_FALSE(addable(ItemParam::KIND_CHARGE_METAL, 1)) << "the total counts";
  EXPECT_TRUE(addable(ItemParam::KIND_CHARGE_MONEY, 1));
  // The sum would leave the range of 32 bits and must still be seen as too much instead of
  // wrapping to a negative number.
  EXPECT_FALSE(addable(ItemParam::KIND_MONEY, INT32_MAX));
  // The limits differ: 998 + 1 = 999 for the one kind, 99,998 + 1 = 99,999 for the other.
  for (const int32_t kind : {ItemParam::KIND_YOLKMOTE, ItemParam::KIND_USEFUL}) {
    EXPECT_TRUE(addable(kind, 1));
    EXPECT_FALSE(addable(kind, 2));
  }
  // addUseful() itself doesn't refuse. It cuts 100,003 down to the limit.
  UserDataWrapper::usefulPart().addUseful({ItemParam::KIND_USEFUL, 1, 5});
  EXPECT_EQ(UserDataWrapper::usefulPart().getNumUseful(1), 99'999);
  // Asking for 3 of 2 stamps throws before anything is taken.
  EXPECT_THROW(UserDataWrapper::stampPart().consumeStamp(1, 3), std::runtime_error);
  EXPECT_EQ(UserDataWrapper::stampPart().getNumStamp(1), 2);
  EXPECT_EQ(UserDataWrapper::stampPart().getStamp(7), nullptr);
}

TEST_F(ItemsTest, AConversionSwapsItems) {
  login(R"({"stampMap": {"1": {"id": 1}}, "usefulMap": {"3": {"id": 3, "num": 2}}})");
  const auto conversion = record<ConvertParam>(
      R"({"num": 5, "originalItem": {"kind": 8, "id": 3, "num": 2},
          "convertedItem": {"kind": 1, "num": 9}})");
  // The amount that arrives is this 9. The 1 from the list of items isn't added to it, and the two
  // useful items that were swapped are gone.
  conversion->convertedParam = amount(9);
  player().addItems({std::make_shared<ItemParam>(3, 0, 5), std::make_shared<ItemParam>(1, 0, 1)},
                    {conversion});
  EXPECT_THAT(balances(), ElementsAre(0, 9, 5, 0, 0));
  EXPECT_EQ(player().getNumItem(ItemParam::KIND_USEFUL, 3), 0);
}

TEST_F(ItemsTest, ItemsThatShortenTheCooking) {
  // Items 1 to 4 share the ability that is asked for, and each but one has something that keeps it
  // out. Item 5 has another ability.
  define(R"({"usefulMap": {
      "1": {"id": 1, "abilities": [{"type": 7}]},
      "2": {"id": 2, "abilities": [{"type": 7}], "event": true, "price": {"num": 1}},
      "3": {"id": 3, "abilities": [{"type": 7}], "price": {"num": 1}},
      "4": {"id": 4, "abilities": [{"type": 7}], "price": {"num": 1}, "privately": true},
      "5": {"id": 5, "abilities": [{"type": 1}], "price": {"num": 1}}}})");
  login();
  EXPECT_EQ(player().getHurryUsefulId(9), std::nullopt);
  // Item 3 can be bought. Item 1 has no price and isn't held yet, 2 belongs to an event and 4 is
  // private.
  EXPECT_THAT(player().getAllHurryUsefulId(9), Optional(ElementsAre(3)));
  login(R"({"usefulMap": {"1": {"id": 1, "num": 1}, "2": {"id": 2, "num": 1}}})");
  EXPECT_THAT(player().getHurryUsefulId(9), Optional(ElementsAre(1)));
  // Item 1 counts now because the player holds one. Item 2 stays out although he holds it too.
  EXPECT_THAT(player().getAllHurryUsefulId(9), Optional(ElementsAre(1, 3)));
}

TEST_F(ItemsTest, CountersOfTheShop) {
  define(R"({"identifiedPresentMap": {"3": {"id": 3, "limit": 1}},
      "purchasePresentTable": {"8": {"id": 8, "presents": [{"price": 120}]}},
      "gachaMap": {"1": {"id": 1, "numFree": 1, "prices": [{"numDaily": 3}, {"numDaily": 0}]}}})");
  login(R"({"numPurchaseMap": {"1": [2, 0]}, "setItemBuyMap": {"1": {"count": 7}},
      "gachaMap": {"1": {"id": 1, "freePlayCount": 1, "prices": [{"dailyPlayCount": 1}]}}})");
  const auto product = record<MetalShopItemDef>(R"({"key": 1, "limit": 3})");
  EXPECT_TRUE(player().isPurchasable(*product));
  // Product 1 goes from 2 to its limit of 3, and product 2 gets its first entry.
  player().increaseNumPurchase({1, 2});
  EXPECT_FALSE(player().isPurchasable(*product));
  // A limit of 0 means that there is none.
  product->limit = 0;
  EXPECT_TRUE(player().isPurchasable(*product));
  EXPECT_THAT(UserDataWrapper::data()->numPurchaseMap[2], ElementsAre(1, 0));

  EXPECT_EQ(player().getPurchasePresent(120)->id, 8);
  // The price 120 is now noted for present 8, so it isn't offered a second time.
  UserDataWrapper::data()->purchasePresentMap[8] = {120};
  EXPECT_EQ(player().getPurchasePresent(120), nullptr);

  const auto set = record<SetItemDef>(R"({"id": 1, "buyableCount": 5})");
  EXPECT_FALSE(player().isBuyableSetItem(*set));
  // Seven bought out of five allowed leaves 0 and not -2.
  EXPECT_EQ(player().getSetItemBuyableCount(*set), 0);
  set->buyableCount = 0;
  EXPECT_TRUE(player().isBuyableSetItem(*set));

  EXPECT_TRUE(player().isAcquirableIdentifiedPresent(3));
  player().increaseNumAcquiredIdentifiedPresent(3);
  EXPECT_FALSE(player().isAcquirableIdentifiedPresent(3));
  player().updateNumAcquiredIdentifiedPresent({3});
  EXPECT_TRUE(player().isAcquirableIdentifiedPresent(3));

  const GachaPart& gacha = UserDataWrapper::gachaPart();
  // Price 0 has 3 - 1 = 2 plays left today. Price 1 has no daily limit, shown as -1, which still
  // counts as playable. Price 2 doesn't exist and gives 0, and the one free play is used up.
  EXPECT_THAT((Ints{gacha.getRestCountAtDaily(1, 0), gacha.getRestCountAtDaily(1, 1),
                    gacha.getRestCountAtDaily(1, 2), gacha.getRestCountAtFree(1)}),
              ElementsAre(2, -1, 0, 0));
  EXPECT_TRUE(gacha.playableAtDaily(1, 1));
}

TEST_F(ItemsTest, DaysOfTheMonthlyPass) {
  login();
  // The times of the pass count from 1262271600 in Unix seconds, which keeps them within 32 bits.
  const auto now = static_cast<int32_t>((clock.unixMillis() / 1000) - 1262271600);
  // The day that is running counts as well: one second left is 1 day, and exactly 86,400 seconds
  // are 2. Half a day past the end gives 0.
  const std::pair<int32_t, int32_t> cases[] = {{86'400, 2}, {1, 1}, {-43'200, 0}};
  for (const auto& [rest, days] : cases) {
    player().setFinishMonthlyBonusTimeSec(now + rest);
    EXPECT_EQ(player().getRemainingMonthlyPremiumBonusDate(), days);
  }
  player().setNoticeMonthlyBonusTimeSec(now + 5);
  player().setFinishMonthlyBonusTimeSec(0);
  EXPECT_TRUE(player().isNoticeMonthlyBonus());
  player().setFinishMonthlyBonusTimeSec(now);
  EXPECT_FALSE(player().isNoticeMonthlyBonus());
}

TEST_F(ItemsTest, MoneyForFriendsStaysBelowTheLimit) {
  login(
      R"({"friendPresentMoneyParamMap": {"2": [25, 0, 30], "3": [30, 0, 40], "4": [50, 0, 40]}})");
  struct Case {
    int32_t friendUid, accepted, given;
    bool isEnabled;
  };
  // The record holds the money given so far in front and the limit at the end. Friend 2 takes 30 -
  // 25 = 5 of the 12. For friend 3 the stored limit of 40 counts and not the 30 passed in, so 10
  // fit. Friend 4 is already above it and takes 0, never a negative amount.
  for (const Case& test :
       {Case{1, 12, 12, true}, {2, 5, 30, true}, {3, 10, 40, true}, {4, 0, 50, false}}) {
    EXPECT_EQ(player().isEnabledPresentMoneyToFriend(test.friendUid, 30), test.isEnabled);
    EXPECT_EQ(player().presentMoneyToFriend(test.friendUid, 12, 30), test.accepted);
    EXPECT_EQ(player().currentFriendPresentMoney(test.friendUid), test.given);
  }
  // The first gift creates the record and notes the limit that was passed in.
  EXPECT_THAT(UserDataWrapper::data()->friendPresentMoneyParamMap[1], ElementsAre(12, 0, 30));
}

}  // namespace
}  // namespace yolkmote
