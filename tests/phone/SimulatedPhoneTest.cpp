/*
 * Plays a shop's customer on a simulated phone: opens the extensions of Android or iOS, calls them
 * as the game does and compares the statuses they report. Statuses arrive only when
 * runtime::runDeferred runs, so the tests collect them with takeStatuses after the calls. What the
 * phone remembers is in the storage folder of the fixture. A second SimulatedPhone of the same
 * platform therefore stands for a new start of the program, with its purchases, ids and
 * permissions still there.
 */
#include "platform/phone/SimulatedPhone.h"

#include <gmock/gmock.h>

#include "platform/runtime/Deferred.h"
#include "platform/runtime/Files.h"
#include "platform/runtime/Json.h"
#include "support/FullDisk.h"
#include "support/TestFolder.h"

namespace phone {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;

class SimulatedPhoneTest : public testing::Test {
 protected:
  SimulatedPhoneTest() { runtime::folders().storage = runtime::Folder(folder.place()); }

  // The shop sells just "metal"; for other ids there is no price, which means that they aren't
  // sold.
  static SimulatedPhone phoneOf(Platform platform) {
    return SimulatedPhone(platform, [](const std::string& id) -> std::optional<std::string> {
      if (id == "metal") return "¥120";
      return std::nullopt;
    });
  }

  // The listener writes into this fixture, and it reports only while the returned context is kept.
  std::unique_ptr<NativeContext> open(SimulatedPhone& phone, const std::string& id) {
    auto context = phone.open(id, "");
    context->listen([this](const std::string& code, const std::string& level) {
      statuses.emplace_back(code, level);
    });
    return context;
  }

  // Lets the waiting reports arrive and empties the list, so each check sees only what came since
  // the last one.
  std::vector<std::pair<std::string, std::string>> takeStatuses() {
    runtime::runDeferred();
    return std::exchange(statuses, {});
  }

  TestFolder folder;
  std::vector<std::pair<std::string, std::string>> statuses;
};

TEST_F(SimulatedPhoneTest, AnAndroidPurchaseStaysInTheStoreUntilItIsConsumed) {
  {
    SimulatedPhone phone = phoneOf(Platform::ANDROID);
    const auto store = open(phone, "AndroidBillingExtension");
    store->call("purchase", {"metal"});
    EXPECT_THAT(takeStatuses(), ElementsAre(Pair("PURCHASE_FAILED", "metal"))) << "not started";
    store->call("startService", {"key"});
    store->call("purchase", {"metal"});
    EXPECT_TRUE(statuses.empty()) << "inside the call";
    EXPECT_THAT(takeStatuses(), ElementsAre(Pair("SERVICE_READY", ""),
                                            Pair("PURCHASE_SUCCEEDED", HasSubstr("signature"))));
  }
  // The first phone is gone without having consumed the purchase, so the new one must find it in
  // the storage.
  SimulatedPhone phone = phoneOf(Platform::ANDROID);  // the program starts again
  const auto store = open(phone, "AndroidBillingExtension");
  store->call("startService", {"key"});
  // The item is still owned, so buying it again fails until it is consumed. The two inventories
  // show it before and after that.
  store->call("purchase", {"metal"});
  store->call("loadInventory");
  store->call("consume", {"metal"});
  store->call("loadInventory");
  EXPECT_THAT(takeStatuses(),
              ElementsAre(Pair("SERVICE_READY", ""), Pair("PURCHASE_FAILED", "metal"),
                          Pair("INVENTORY_LOADED", HasSubstr("metal")),
                          Pair("CONSUME_SUCCEEDED", "metal"), Pair("INVENTORY_LOADED", "[]")));
}

TEST_F(SimulatedPhoneTest, AnIosPurchaseIsDeliveredAgainUntilItIsFinished) {
  std::string receipt;
  {
    SimulatedPhone phone = phoneOf(Platform::IOS);
    const auto store = open(phone, "tuvnative.ane");
    // An item that isn't sold is refused at once by the return value, and no status follows.
    EXPECT_FALSE(store->call("beginAppPurchase", {"unknown"}).asBool());
    EXPECT_TRUE(store->call("beginAppPurchase", {"metal"}).asBool());
    EXPECT_THAT(takeStatuses(), ElementsAre(Pair("iap_purchaseSucceeded", "")));
    receipt = store->call("getAppPurchaseReceipt").asText();
    EXPECT_EQ(runtime::parseJson(receipt)["productId"], Value("metal"));
  }
  SimulatedPhone phone = phoneOf(Platform::IOS);
  const auto store = open(phone, "tuvnative.ane");
  // Setting up the shop delivers the unfinished purchase once more, with the same receipt as
  // before the restart.
  store->call("setupAppPurchase");
  EXPECT_EQ(takeStatuses().size(), 1u);
  EXPECT_EQ(store->call("getAppPurchaseReceipt").asText(), receipt);
  // The receipt tells which purchase is finished; after that, setting up brings nothing.
  store->call("finishAppPurchase", {store->call("getAppPurchaseReceipt")});
  store->call("setupAppPurchase");
  EXPECT_TRUE(takeStatuses().empty());
}

TEST_F(SimulatedPhoneTest, WithoutRoomItSellsNothingAndGoesOn) {
  for (const Platform platform : {Platform::ANDROID, Platform::IOS}) {
    SimulatedPhone phone = phoneOf(platform);
    SimulatedDevice& device = phone.device();
    // One purchase is made while there is still room, so that there is something to settle below.
    device.buy("metal");
    {
      // Nothing can be written from here to the end of the block.
      const FullDisk disk(0);
      EXPECT_FALSE(device.buy("metal"));
      EXPECT_EQ(device.idFor("device"), device.idFor("device"));
      device.addPoints("company", 5);
      device.settle(device.purchases().at(0));
    }
    // The refused purchase isn't counted, while the points are kept in memory although they
    // couldn't be saved.
    EXPECT_EQ(device.sales(), 1);
    EXPECT_EQ(device.points("company"), 5);
    // The settling wasn't saved either, so a new start reads the purchase as still open.
    EXPECT_EQ(phoneOf(platform).device().purchases().size(), 1u) << "it brings it once more";
  }
}

TEST_F(SimulatedPhoneTest, PricesComeOnlyForWhatIsSold) {
  SimulatedPhone ios = phoneOf(Platform::IOS), android = phoneOf(Platform::ANDROID);
  const Value ids = Value::List{"unknown", "metal"};
  // The context is a temporary that ends with this statement, before the deferred report could
  // run.
  open(ios, "tuvnative.ane")->call("getPriceList", {ids});
  EXPECT_TRUE(takeStatuses().empty()) << "the extension was closed before it reported";
  const auto common = open(ios, "tuvnative.ane");
  common->call("getPriceList", {ids});
  // The unknown id is left out of the list instead of getting an empty price.
  EXPECT_THAT(takeStatuses(), ElementsAre(Pair("iap_priceList", "/metal:¥120")));
  const auto billing = open(android, "AndroidBillingExtension");
  billing->call("startService", {"key"});
  billing->call("loadItemDetails", {ids});
  EXPECT_EQ(takeStatuses().back().second, R"([{"price":"¥120","productId":"metal"}])");
}

TEST_F(SimulatedPhoneTest, RemembersItsIdsAndPermissions) {
  std::string id;
  for (int start = 0; start < 2; ++start) {
    SimulatedPhone phone = phoneOf(Platform::ANDROID);
    const auto camera = phone.open("com.tallowfin.SmartARNativeExtension", "");
    // The first start finds no permission and gets 4. The request below is remembered, so the
    // second start gets 0.
    EXPECT_EQ(camera->call("getCameraPermissionStatusAR").asInt(), start == 0 ? 4 : 0);
    phone.requestPermission(Permission::CAMERA, {});
    const auto push = open(phone, "PushNotificationExtension");
    push->call("getPushToken");
    const auto status = takeStatuses().at(0);
    EXPECT_EQ(status.first, "TOKEN_SUCCESS");
    // The first start keeps its token, and the second has to come up with the same one.
    if (start == 0) id = status.second;
    EXPECT_EQ(status.second, id);
    EXPECT_EQ(id.size(), 36u);
  }
}

TEST_F(SimulatedPhoneTest, ADamagedMemoryBeginsAnew) {
  // Three bytes that aren't a valid memory must neither stop the phone nor stay in the way: the
  // permission is saved over them, and the next phone reads it back.
  folder.write("stores/phone_android", {1, 2, 3});
  SimulatedPhone phone = phoneOf(Platform::ANDROID);
  phone.requestPermission(Permission::CAMERA, {});
  EXPECT_TRUE(phoneOf(Platform::ANDROID).device().isAllowed(Permission::CAMERA));
}

TEST_F(SimulatedPhoneTest, HasOnlyTheExtensionsOfItsPlatform) {
  SimulatedPhone ios = phoneOf(Platform::IOS), android = phoneOf(Platform::ANDROID);
  EXPECT_THROW(ios.open("AndroidBillingExtension", ""), MissingExtension);
  EXPECT_THROW(android.open("tuvnative.ane", ""), MissingExtension);
  // With no phone installed there is none to open an extension on, and this must throw in the same
  // way as an unknown extension does.
  install(nullptr);
  EXPECT_THROW(openExtension("tuvnative.ane"), MissingExtension);
}

}  // namespace
}  // namespace phone
