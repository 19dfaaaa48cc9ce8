/*
 * Checks requests that the menu and the engine send, and what they do with the answers: announced
 * screens, cleared missions, and receipts of purchases on iOS and Android. The fake server answers
 * when the test tells it to, so the state between request and answer can be looked at, such as the
 * input lock or a dialog still to come. Receipts wait in the local data under the player's uid
 * until an answer settles them. The phone is scripted as well: it plays reports and records the
 * calls made to it.
 */
#include "common/NativeExtensions.h"
#include "data/compati/OwnedData.h"
#include "data/compati/ProgressData.h"
#include "data/device/LocalData.h"
#include "engine/Receipts.h"
#include "scene/shop/MetalShopDialog_Yolkmote.h"
#include "scene/shop/MoneyShopDialog.h"
#include "support/ScriptedPhone.h"
#include "ui/MenuTest.h"
#include "ui/dialogs/LocalMessageDialog.h"
#include "ui/dialogs/MessageDialog.h"

namespace yolkmote {
namespace {

using testing::ElementsAre;
using Words = TuvServletConstants;

// Taking a receipt also removes it, so this empties the store for `uid`, and a second call gives
// nothing.
std::vector<std::string> receiptsOf(int32_t uid) {
  LocalData& settings = *DataStorage::getLocalData();
  std::vector<std::string> receipts;
  while (settings.existsReceipt(uid)) receipts.push_back(settings.shiftReceipt(uid));
  return receipts;
}

// ---- screens and missions ------------------------------------------------------------------

class MenuRequestsTest : public MenuTest {
 protected:
  MenuRequestsTest() {
    play("{}");
    buildStrip();
    run(1);
  }
};

TEST_F(MenuRequestsTest, AScreenOpensWithTheAnswerToItsAnnouncement) {
  Menu::setupExtraResponse();
  const Value extras = Value::List{"touch_u:30"};
  for (const bool extrasFirst : {false, true}) {
    // The round before ends with 30, so the money is set back.
    player().setFreeMoney(5);
    int32_t moneyThen = 0;
    // The callback notes the money at the moment it runs: with `extrasFirst` it already sees the
    // 30 from the extra, otherwise still the 5. Afterwards the money is 30 in both orders.
    Menu::sendChangeState(Menu::STATE_SHOP, always([&] { moneyThen = player().getFreeMoney(); }),
                          true, extrasFirst);
    EXPECT_EQ(server.packet()->type, Words::GENERAL_ENTER_SHOP);
    EXPECT_TRUE(Engine::isTouchInputLocked());
    EXPECT_EQ(moneyThen, 0);
    server.answer({}, extras);
    EXPECT_EQ(moneyThen, extrasFirst ? 30 : 5);
    EXPECT_EQ(player().getFreeMoney(), 30);
    EXPECT_FALSE(Engine::isTouchInputLocked());
  }
  EXPECT_FALSE(Menu::getInstance()->isHomeState());
  // Asking for the home state is not enough: the menu changes over when the answer comes.
  Menu::sendChangeState(Menu::STATE_HOME, {});
  EXPECT_FALSE(Menu::getInstance()->isHomeState());
  server.answer({});
  EXPECT_TRUE(Menu::getInstance()->isHomeState());
}

TEST_F(MenuRequestsTest, ClearedMissionsAreCountedAsUnread) {
  int32_t calls = 0;
  // Returns whether anything is unread after the answer. The callback runs for an empty list too.
  const auto check = [&](const Value& answer) {
    Menu::checkClearedMission(always([&] { ++calls; }));
    EXPECT_EQ(server.packet()->type, Words::GENERAL_CHECK_CLEARED_MISSION);
    server.answer(answer);
    return player().existsUnreadInfoOrPresent();
  };
  EXPECT_FALSE(check(Value::List()));
  EXPECT_EQ(calls, 1);
  EXPECT_TRUE(check(Value::List{record<MissionData>(R"({"key": 1})")}));
}

// ---- receipts ------------------------------------------------------------------------------

class ReceiptsTest : public MenuTest {
 protected:
  ReceiptsTest() : MenuTest(0) {
    play(R"({"uid": 7, "numPurchaseMap": {"4": [1, 0]}})");
    buildBars();
  }
  // The first list holds the code and the four amounts; a set item with key 3 and the list of
  // bought ids come later. The 4 in that list raises the first count under key 4 of
  // `numPurchaseMap`.
  static Value answerWith(int32_t code, int32_t metal = 0, int32_t bonusMetal = 0,
                          int32_t money = 0, int32_t bonusMoney = 0) {
    return Value::List{Value::List{code, metal, bonusMetal, money, bonusMoney}, nullptr,
                       Value::IntMap{{3, record<SetItemBuyData>(R"({"count": 2})")}},
                       Value::List{4}};
  }
};

TEST_F(ReceiptsTest, APassSendsThemUntilTheStoreIsBusy) {
  struct Case {
    std::vector<int32_t> answers;
    int32_t result;
    std::vector<std::string> left;
  };
  // 21005 ends the pass, and that receipt and those after it stay stored. The other codes here
  // remove the receipt and let the next one go. The result is 0 once a receipt was answered with
  // 0, even if 21005 follows; otherwise it is 21005 if the pass was cut short, and -1 if nothing
  // was stored or accepted.
  const Case cases[] = {{{}, -1, {}},
                        {{5, 0, 5}, 0, {}},
                        {{5, 6, 7}, -1, {}},
                        {{21005}, 21005, {"a", "b", "c"}},
                        {{0, 21005}, 0, {"b", "c"}},
                        {{5, 21005}, 21005, {"b", "c"}}};
  for (const auto& [answers, expected, left] : cases) {
    if (!answers.empty()) {
      for (const char* receipt : {"a", "b", "c"})
        DataStorage::getLocalData()->addReceipt(7, receipt);
    }
    // 1 is none of the expected results, so a callback that does not run is noticed.
    int32_t result = 1;
    Engine::sendReceiptForiOS(true, always([&](int32_t code) { result = code; }));
    char receipt = 'a';
    for (const int32_t code : answers) {
      EXPECT_EQ(server.packet()->type, Words::GENERAL_PURCHASE);
      // Receipts go one at a time in the order stored, the next one after the answer to the one
      // before, hence the step from 'a' to 'b'.
      EXPECT_EQ(server.packet()->payloadObj0, Value(std::string(1, receipt++)));
      server.answer(answerWith(code));
    }
    EXPECT_EQ(result, expected);
    EXPECT_EQ(receiptsOf(7), left);
  }
}

TEST_F(ReceiptsTest, OnlyAcceptedOnesGiveSomething) {
  struct Case {
    int32_t code;
    const char *metal, *money;
  };
  // The refused answer carries the same amounts as the accepted one, yet the bar stays at 0. Then
  // 100 and a bonus of 5 show as 105, of which 100 count as charged metal.
  for (const auto& [code, metal, money] : {Case{5, "0", "0"}, {0, "105", "0"}}) {
    Engine::sendReceiptDirect("receipt", true, {});
    server.answer(answerWith(code, 100, 5));
    run(0.2);
    EXPECT_EQ(text("metal.text"), metal);
    EXPECT_EQ(text("money.text"), money);
  }
  EXPECT_EQ(player().getChargeMetal(), 100);
  EXPECT_EQ(UserDataWrapper::data()->setItemBuyMap.at(3)->count, 2);
  EXPECT_EQ(UserDataWrapper::data()->numPurchaseMap.at(4).at(0), 3) << "counted in any case";
}

/// The engine takes its extensions from the phone, so the phone comes first.
struct Iphone {
  ScriptedPhone phone{phone::Platform::IOS, {"tuvnative.ane"}};
};
// Bases are built in the order listed and destroyed in reverse, so the phone also outlives the
// engine. Swapping the two would break this.
class IosReceiptsTest : protected Iphone, public ReceiptsTest {};

TEST_F(IosReceiptsTest, TheStoreKeepsThemUntilTheyAreAccepted) {
  // With 5 the receipt leaves the local data without a call to the phone. LATER keeps it stored,
  // so the last round keeps "a" again, and a single ACCEPTED still clears it and makes the one
  // call.
  for (const int32_t code : {5, receipts::LATER, receipts::ACCEPTED}) {
    phone.takeCalls();
    receipts::keep("a");
    Engine::sendReceiptForiOS(true, {});
    server.answer(answerWith(code));
    const bool isAccepted = code == receipts::ACCEPTED;
    EXPECT_EQ(phone.takeCalls().size(), isAccepted ? 1 : 0) << code;
    EXPECT_EQ(DataStorage::getLocalData()->existsReceipt(7), code == receipts::LATER);
  }
}

TEST_F(ReceiptsTest, ALatePurchaseIsToldOfBeforeTheShopOpens) {
  UserDataWrapper::data()->noticeFlagData = record<NoticeFlagData>(R"({"tutorialProgress": 7})");
  DataStorage::getLocalData()->addReceipt(7, "late");
  // The stored receipt is sent first. Its answer brings up a message, and the shop opens only
  // after that is closed.
  Menu::showMetalShop();
  server.answer(answerWith(0, 10));
  run(1);
  EXPECT_TRUE(Engine::containsSceneStack<LocalMessageDialog>());
  EXPECT_FALSE(Engine::containsSceneStack<MetalShopDialog_Yolkmote>());
  Engine::getHardwareBackKeyFunction()();
  run(1);
  EXPECT_TRUE(Engine::containsSceneStack<MetalShopDialog_Yolkmote>());
  Engine::popScene(Engine::sceneStack().back());
  Menu::showMoneyShop();
  run(0.1);
  EXPECT_TRUE(Engine::containsSceneStack<MoneyShopDialog>()) << "nothing is stored";
}

// ---- what the Android store still keeps ----------------------------------------------------

/// The engine takes its extensions from the phone, so the phone comes first.
struct Android {
  ScriptedPhone phone{phone::Platform::ANDROID, {"AndroidBillingExtension"}};
};
class InventoryTest : protected Android, public MenuTest {
 protected:
  InventoryTest() : MenuTest(1) {
    // This reply has to be ready before billing is prepared. The preparation then waits for a key
    // from the server, and the calls recorded so far are dropped so that a test sees only later
    // ones.
    phone.answers["isSupported"] = true;
    play(R"({"uid": 7})");
    buildBars();
    NativeExtensions::prepareAndroidBilling();
    server.answer(Value::List{"key"});
    phone.takeCalls();
  }
  void recover(const std::string& inventory) {
    // Reset because a test may call this twice. The report afterwards plays the phone's reply with
    // its inventory.
    isDone = false;
    Menu::checkReceipt(always([this] { isDone = true; }));
    phone.report("INVENTORY_LOADED", inventory);
  }

  bool isDone = false;
};

TEST_F(InventoryTest, WhatWasNeverConsumedIsCreditedAndConsumed) {
  DataStorage::getLocalData()->addReceipt(7, "a");
  DataStorage::getLocalData()->addReceipt(7, "other");
  const auto waiting = std::make_shared<char>();
  // The callback holds a second reference to `waiting`; when the callback is let go, the count
  // falls back to 1.
  receipts::whenAnswered("a", always([waiting] {}));
  recover(R"([{"purchase": "a", "signature": "x"}, {"purchase": "b", "signature": "y"}])");
  EXPECT_EQ(server.packet()->type, Words::GENERAL_PURCHASE_CHECK);
  // Purchases and signatures are joined in the same order, with a semicolon after each.
  EXPECT_EQ(server.packet()->payloadObj0, Value("a;b;"));
  EXPECT_EQ(server.packet()->payloadObj1, Value("x;y;"));
  phone.takeCalls();
  // The first list names the products to consume. The amounts are metal, its bonus, money and its
  // bonus: 10 + 1 = 11 and 20 + 0 = 20. The last list names 4 twice, which counts as 2 for a
  // player without earlier purchases.
  server.answer(Value::List{Value::List{"metal10", "money20"}, Value::List{10, 1, 20, 0}, nullptr,
                            Value::IntMap(), Value::List{4, 4}});
  EXPECT_THAT(phone.takeCalls(), ElementsAre("consume(metal10)", "consume(money20)"));
  // "a" was in the inventory and is settled; "other" was not, so it stays stored.
  EXPECT_THAT(receiptsOf(7), ElementsAre("other"));
  EXPECT_EQ(waiting.use_count(), 1) << "nobody waits for it any longer";
  EXPECT_EQ(UserDataWrapper::data()->numPurchaseMap.at(4).at(0), 2);
  run(1);
  EXPECT_EQ(text("metal.text"), "11");
  EXPECT_EQ(text("money.text"), "20");
  EXPECT_TRUE(MessageDialog::isShow());
  // The caller goes on only after the message has been closed.
  EXPECT_FALSE(isDone);
  MessageDialog::hide();
  run(1);
  EXPECT_TRUE(isDone);
}

TEST_F(InventoryTest, WithoutPurchasesOrAnAnswerItGoesOn) {
  // An empty inventory ends the check without waiting for the server.
  recover("[]");
  EXPECT_TRUE(isDone);
  recover(R"([{"purchase": "a", "signature": "x"}])");
  EXPECT_FALSE(isDone);
  // An empty answer ends the check too, so the caller is not left waiting.
  server.answer({});
  EXPECT_TRUE(isDone);
}

}  // namespace
}  // namespace yolkmote
