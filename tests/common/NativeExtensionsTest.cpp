/*
 * Drives NativeExtensions against a scripted phone and checks what reaches either side. A test
 * asks for something, plays the phone's answer with report(), and compares the texts gathered in
 * `heard` and the calls made to the phone. Taking either list empties it, so an exact comparison
 * covers what happened since the last take. NativeExtensions keeps static state: setup() has to
 * follow the phone's arrival, and shutdown() ends each test. On Android the store also needs a
 * login and a key from the server.
 */
#include "common/NativeExtensions.h"

#include <gmock/gmock.h>

#include "data/GameSetting.h"
#include "platform/phone/SimulatedPhone.h"
#include "platform/quorral/animation/Juggler.h"
#include "platform/runtime/Deferred.h"
#include "support/FakeSession.h"
#include "support/ScriptedPhone.h"
#include "support/TestFolder.h"

using namespace yolkmote;
using phone::Platform;
using runtime::always;
using runtime::Value;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;
using Texts = NativeExtensions::Texts;

namespace {

// What the tests expect for a device id when no extension is there to give one, or when the phone
// reports a failure.
const std::string NO_ID(36, '0');

class NativeExtensionsTest : public testing::Test {
 protected:
  // Callbacks hold `this`, so they have to be dropped while `heard` still exists. The members of
  // derived fixtures, phone and server among them, are already gone when this runs.
  ~NativeExtensionsTest() override { NativeExtensions::shutdown(); }

  // Notes the answer as "code receipt signature". An empty part leaves its space behind, so a
  // success without a signature reads "0 receipt " and a bare failure "-3  ".
  int32_t buy(const std::string& pid) {
    return NativeExtensions::purchase(
        pid, always([this](int32_t code, const std::string& receipt, const std::string& signature) {
          heard.push_back(std::to_string(code) + " " + receipt + " " + signature);
        }));
  }
  // Notes the answer as the code and the prices joined by commas; an empty list gives "0 " with
  // nothing after the space.
  bool askPrices() {
    return NativeExtensions::requestPriceList(
        {"a", "b"}, always([this](int32_t code, const Texts& prices) {
          heard.push_back(std::to_string(code) + " " +
                          Value(Value::List(prices.begin(), prices.end())).print());
        }));
  }
  // Fit for an id that is given before the call returns, since the callback writes to a local;
  // otherwise "(none yet)" comes back and the comparison fails.
  std::string deviceId() {
    std::string result = "(none yet)";
    NativeExtensions::getNativeIdfv(always([&](const std::string& id) { result = id; }));
    return result;
  }
  std::vector<std::string> takeHeard() { return std::exchange(heard, {}); }

  std::vector<std::string> heard;
};

// ---- no phone ------------------------------------------------------------------------------

TEST_F(NativeExtensionsTest, WithoutExtensionsEverythingHasAnAnswer) {
  // The first round has no phone at all, the second a phone that offers no extension; both must
  // answer alike.
  for (const bool isPhone : {false, true}) {
    std::optional<ScriptedPhone> phone;
    if (isPhone) phone.emplace(Platform::IOS, std::set<std::string>());
    NativeExtensions::setup();
    NativeExtensions::prepareAndroidBilling();
    EXPECT_EQ(buy("a"), NativeExtensions::NO_STORE);
    EXPECT_FALSE(askPrices());
    EXPECT_FALSE(NativeExtensions::setupAppPurchase({}));
    EXPECT_THAT(heard, IsEmpty());
    // Whoever asks for the inventory gets an empty one at once, not silence; the "0" below is the
    // sole answer, so neither the reset nor consume() adds another.
    NativeExtensions::getInventory(always([this](const Texts& purchases, const Texts&) {
      heard.push_back(std::to_string(purchases.size()));
    }));
    NativeExtensions::resetInventory();
    NativeExtensions::consume("a");
    EXPECT_THAT(takeHeard(), ElementsAre("0"));
    EXPECT_EQ(deviceId(), NO_ID);
    EXPECT_EQ(NativeExtensions::getAppsFlyerUid(), "");
    // Ends the round while its phone still exists, as `phone` goes at the closing brace.
    NativeExtensions::shutdown();
  }
}

// ---- iOS -----------------------------------------------------------------------------------

class IosExtensionsTest : public NativeExtensionsTest {
 protected:
  IosExtensionsTest() {
    phone.answers = {{"isIAPEnabled", true},
                     {"beginAppPurchase", true},
                     {"getPriceList", 0},
                     {"getAppPurchaseReceipt", "receipt"},
                     {"getUIID", "id"}};
    NativeExtensions::setup();
    // Drops the calls made by setup(), so that the tests can compare exact lists.
    phone.takeCalls();
  }

  ScriptedPhone phone{Platform::IOS, {"tuvnative.ane"}};
};

// Plays the four ends of a purchase. Success is code 0 and leaves the purchase open until
// finishPurchase(); the other three are code -3 and are finished at once, a restored one included.
TEST_F(IosExtensionsTest, APaidPurchaseIsFinishedOnlyWhenItsOwnerSaysSo) {
  const std::pair<const char*, const char*> cases[] = {{"iap_purchaseSucceeded", "0 receipt "},
                                                       {"iap_purchaseFailed", "-3 receipt "},
                                                       {"iap_purchaseDeferred", "-3 receipt "},
                                                       {"iap_purchaseRestored", "-3 receipt "}};
  for (const auto& [status, expected] : cases) {
    EXPECT_EQ(buy("metal"), NativeExtensions::STARTED);
    // Drops the calls that began the purchase, so the last call seen below comes from the report.
    phone.takeCalls();
    phone.report(status);
    EXPECT_THAT(takeHeard(), ElementsAre(expected)) << status;
    // The first character of the expected text tells the cases apart: '-' demands
    // finishAppPurchase as the last call, '0' forbids it.
    EXPECT_EQ(phone.takeCalls().back() == "finishAppPurchase", expected[0] != '0') << status;
  }
  NativeExtensions::finishPurchase("receipt");
  EXPECT_THAT(phone.takeCalls(), ElementsAre("finishAppPurchase(receipt)"));
}

TEST_F(IosExtensionsTest, APurchaseMayNotStart) {
  phone.answers["beginAppPurchase"] = false;
  EXPECT_EQ(buy("metal"), NativeExtensions::NOT_STARTED);
  // beginAppPurchase still answers false here, yet the result changes: whether purchases are
  // enabled is decided first.
  phone.answers["isIAPEnabled"] = false;
  EXPECT_EQ(buy("metal"), NativeExtensions::PURCHASES_DISABLED);
}

TEST_F(IosExtensionsTest, ReceiptsThatTheStoreDeliversAreNotFinished) {
  EXPECT_TRUE(
      NativeExtensions::setupAppPurchase(always([this](int32_t code, const std::string& receipt) {
        heard.push_back(std::to_string(code) + " " + receipt);
      })));
  phone.report("iap_purchaseSucceeded");
  EXPECT_THAT(heard, ElementsAre("0 receipt"));
  // The exact list proves it: the receipt is fetched, but no finishAppPurchase follows.
  EXPECT_THAT(phone.takeCalls(), ElementsAre("setupAppPurchase", "getAppPurchaseReceipt"));
}

// A single question hears three reports, so its listener stays after the first answer.
TEST_F(IosExtensionsTest, PricesComeOneByOne) {
  EXPECT_TRUE(askPrices());
  // Slashes part the entries and the leading one yields none. The comma in "¥1,200" belongs to the
  // price, so the printed text holds two entries, not three.
  phone.report("iap_priceList", "/a:¥120/b:¥1,200");
  phone.report("iap_priceList", "");
  phone.report("iap_priceListFailed", "reason");
  EXPECT_THAT(heard, ElementsAre("0 a:¥120,b:¥1,200", "0 ", "-1 "));
}

TEST_F(IosExtensionsTest, TheDeviceIdIsThatOfTheExtension) {
  EXPECT_EQ(deviceId(), "id");
}

// ---- Android -------------------------------------------------------------------------------

class AndroidExtensionsTest : public NativeExtensionsTest {
 protected:
  AndroidExtensionsTest() {
    runtime::folders().storage = folder;
    HttpConnector::main().setHooks({.clock = std::make_shared<quorral::Juggler>()});
    phone.answers = {{"isSupported", true}, {"GetAndroidVersion", 30}};
    NativeExtensions::setup();
  }

  // The login comes first because no key is asked for without one; the answer then brings the key
  // that starts the store. The calls made on the way are dropped, so tests begin with an empty
  // list.
  void startBilling() {
    server.login();
    NativeExtensions::prepareAndroidBilling();
    server.answer(Value::List{"the store's key"});
    phone.takeCalls();
  }

  TestFolder folder;
  FakeSession server;
  ScriptedPhone phone{Platform::ANDROID,
                      {"AndroidBillingExtension", "PushNotificationExtension",
                       "yolkmote.ane.AndroidInfoExtension"}};
};

TEST_F(AndroidExtensionsTest, TheStoreStartsOnceWithTheServersKey) {
  NativeExtensions::prepareAndroidBilling();
  EXPECT_EQ(buy("metal"), NativeExtensions::NO_STORE) << "without a login there is no key";
  server.login();
  phone.takeCalls();
  // Asked twice, while the key is still on its way; the exact list below allows one start.
  NativeExtensions::prepareAndroidBilling();
  NativeExtensions::prepareAndroidBilling();
  server.answer(Value::List{"the store's key"});
  EXPECT_THAT(phone.takeCalls(), ElementsAre("isSupported", "startService(the store's key)"));
}

TEST_F(AndroidExtensionsTest, WhatWasBoughtIsConsumedOnlyWhenAsked) {
  startBilling();
  EXPECT_EQ(buy("metal"), NativeExtensions::STARTED);
  // The purchase is JSON within a JSON string. Reading the outer object removes the backslashes,
  // so the receipt heard is {"productId":"metal"} and the signature "s".
  phone.report("PURCHASE_SUCCEEDED", R"({"purchase":"{\"productId\":\"metal\"}","signature":"s"})");
  // Reaches the same listener as the success before it, with neither receipt nor signature, which
  // gives "-3  " with two spaces.
  phone.report("PURCHASE_FAILED", "metal");
  EXPECT_THAT(takeHeard(), ElementsAre(R"(0 {"productId":"metal"} s)", "-3  "));
  EXPECT_THAT(phone.takeCalls(), ElementsAre("purchase(metal)"));
  NativeExtensions::consume("metal");
  EXPECT_THAT(phone.takeCalls(), ElementsAre("consume(metal)"));
}

TEST_F(AndroidExtensionsTest, TheInventoryIsReportedAfterEachChangeUntilReset) {
  startBilling();
  const std::string one = R"([{"purchase":"p","signature":"s"}])";
  phone.report("INVENTORY_LOADED", one);  // nobody listens
  NativeExtensions::getInventory(always([this](const Texts& purchases, const Texts& signatures) {
    heard.push_back(std::to_string(purchases.size()) + (signatures.empty() ? "" : signatures[0]));
    // The third answer removes the listener while it is being called, so the removal must not
    // disturb the call in progress.
    if (heard.size() == 3) NativeExtensions::resetInventory();  // inside its own callback
  }));
  phone.report("INVENTORY_LOADED", one);
  phone.report("CONSUME_SUCCEEDED", "p");
  phone.report("INVENTORY_LOADED", "[]");
  phone.report("INVENTORY_FAILED");
  // Three answers have been heard by now and the listener is gone; if it were still there, this
  // would add another "1s".
  phone.report("INVENTORY_LOADED", one);
  EXPECT_THAT(heard, ElementsAre("1s", "0", "0"));
  EXPECT_THAT(phone.takeCalls(), ElementsAre("loadInventory", "loadInventory", "loadInventory"));
}

// The answer keeps the order b, a of the report although a, b was asked for. The code is the
// number of prices here, 2 and then 0, while iOS gives 0 for a filled list too; -1 is failure on
// both.
TEST_F(AndroidExtensionsTest, PricesComeInTheStoresOrder) {
  startBilling();
  EXPECT_TRUE(askPrices());
  phone.report("ITEM_DETAILS_LOADED",
               R"([{"productId":"b","price":"¥2"},{"productId":"a","price":"¥1"}])");
  phone.report("ITEM_DETAILS_LOADED", "[]");
  phone.report("ITEM_DETAILS_FAILED");
  EXPECT_THAT(heard, ElementsAre("2 b:¥2,a:¥1", "0 ", "-1 "));
}

TEST_F(AndroidExtensionsTest, ADeviceWithoutBillingSellsNothing) {
  // Set before startBilling(), as the phone is asked while the store is being started.
  phone.answers["isSupported"] = false;
  startBilling();
  // The key has arrived, so this isn't NO_STORE as it is before a login; the phone itself refuses.
  EXPECT_EQ(buy("metal"), NativeExtensions::NOT_STARTED);
  EXPECT_FALSE(askPrices());
  NativeExtensions::getInventory(always([this] { heard.push_back("empty"); }));
  NativeExtensions::resetInventory();
  EXPECT_THAT(heard, ElementsAre("empty"));
  // After the start nothing more reaches the phone: buying, prices and inventory are answered
  // without it.
  EXPECT_THAT(phone.takeCalls(), IsEmpty());
}

TEST_F(AndroidExtensionsTest, EveryoneWhoAskedForTheDeviceIdGetsIt) {
  const auto hear = always([this](const std::string& id) { heard.push_back(id); });
  NativeExtensions::getNativeIdfv(hear);
  NativeExtensions::getAdvertisingId(hear);
  // One failure answers both waiting questions with NO_ID, whichever of the two functions asked.
  // The success after it finds nobody waiting and can't correct them.
  phone.report("ADVERTISING_ID_FAIL", "reason");
  phone.report("ADVERTISING_ID_SUCCESS", "late");
  EXPECT_THAT(heard, ElementsAre(NO_ID, NO_ID));
}

TEST_F(AndroidExtensionsTest, TheMasterDataGuardsBannersAndNotices) {
  std::vector<bool> enabled;
  const auto hear = always([&](bool on) { enabled.push_back(on); });
  NativeExtensions::checkPushEnableByOs(hear);
  EXPECT_THAT(enabled, ElementsAre(true)) << "without the flag the phone isn't asked";

  const auto def = std::make_shared<GameDef>();
  def->screening = std::make_shared<ScreeningDef>();
  // Five flags, all set; with them installed, the push setting is really asked of the phone.
  def->screening->flags = Bytes(5, 1);
  def->rule = std::make_shared<RuleDef>();
  // Neither text is whole: the phone gives version 30 and the banner is "adcompany", yet
  // "android_3" and "adco" cover them.
  def->rule->disableBannerOSVersionMap = {{"android_3", {"adco"}}};
  GameSetting::install(def);
  NativeExtensions::checkPushEnableByOs(hear);
  // The comparison minds the case: "TRUE" counts as off, "true" as on.
  phone.report("PUSH_ENABLE", "TRUE");
  NativeExtensions::checkPushEnableByOs(hear);
  phone.report("PUSH_ENABLE", "true");
  EXPECT_THAT(enabled, ElementsAre(true, false, true));
  EXPECT_FALSE(NativeExtensions::isEnableBannerByPlatformVersion("adcompany"));
  EXPECT_TRUE(NativeExtensions::isEnableBannerByPlatformVersion("other"));
  // The setting is shared by the whole process, so an empty one replaces it for the tests that
  // follow.
  GameSetting::install(std::make_shared<GameDef>());
}

// ---- the simulated phones ------------------------------------------------------------------

TEST_F(NativeExtensionsTest, TheSimulatedStoresSellAndKeepWhatIsUnsettled) {
  // Runs the same sale through both simulated stores, where prices and purchases arrive by way of
  // runDeferred(). The stores part ways at the end: Android lists the purchase until it is
  // consumed, iOS has no inventory to show.
  TestFolder folder;
  runtime::folders().storage = folder;
  for (const Platform platform : {Platform::IOS, Platform::ANDROID}) {
    phone::install(std::make_shared<phone::SimulatedPhone>(
        platform, [](const std::string& id) { return std::optional("¥" + id); }));
    // Comes after install(), since the extensions are taken from the phone that is there at that
    // moment.
    NativeExtensions::setup();
    FakeSession server;
    if (platform == Platform::ANDROID) {
      HttpConnector::main().setHooks({.clock = std::make_shared<quorral::Juggler>()});
      server.login();
      NativeExtensions::prepareAndroidBilling();
      server.answer(Value::List{"key"});
    }
    EXPECT_TRUE(askPrices());
    runtime::runDeferred();
    // The code of a price list: the number of prices on Android, 0 on iOS.
    const std::string count = platform == Platform::ANDROID ? "2" : "0";
    EXPECT_THAT(takeHeard(), ElementsAre(count + " a:¥a,b:¥b"));
    EXPECT_EQ(buy("a"), NativeExtensions::STARTED);
    runtime::runDeferred();
    EXPECT_THAT(takeHeard(), ElementsAre(StartsWith("0 {")));

    NativeExtensions::getInventory(always([this](const Texts& purchases, const Texts&) {
      heard.push_back(std::to_string(purchases.size()));
    }));
    NativeExtensions::consume("a");
    // Several rounds, as one deferred answer may lead to further work. On Android the inventory is
    // heard with 1 purchase and, once "a" is consumed, with 0.
    for (int i = 0; i < 3; ++i) runtime::runDeferred();
    if (platform == Platform::ANDROID) {
      EXPECT_THAT(takeHeard(), ElementsAre("1", "0"));
    } else {
      EXPECT_THAT(takeHeard(), ElementsAre("0"));
    }
    NativeExtensions::shutdown();
  }
  // The phone is shared by the whole process; without this the last simulated one would stay for
  // later tests.
  phone::install(nullptr);
}

}  // namespace
