/*
 * Supplies the native extensions of a simulated phone: each class fills a table of named
 * functions, and openSimulated picks the class by extension id and platform. Contexts opened for
 * the same phone share one SimulatedDevice, so they see the same purchases, ids and troubles. The
 * outcome of a purchase goes back to the game as an event, not as the function's answer. A receipt
 * stays with the device until finishAppPurchase settles it on iOS or consume does on Android, and
 * until then it can be told again.
 */
#include "platform/phone/SimulatedExtensions.h"

#include "platform/phone/SimulatedContext.h"
#include "platform/phone/SimulatedSoundPool.h"
#include "platform/phone/ads/AdNetwork.h"
#include "platform/phone/camera/CameraExtension.h"
#include "platform/phone/camera/ShareSheet.h"
#include "platform/runtime/Crypto.h"
#include "platform/runtime/Deferred.h"
#include "platform/runtime/Device.h"
#include "platform/runtime/Json.h"

namespace phone {

namespace {

// Text rather than a bool, because it becomes the level of a reported event.
const char* noticesOn(const SimulatedDevice& device) {
  return device.has(Trouble::REFUSE) ? "false" : "true";
}

/// The maker's own extension on iOS: purchases and the id of the phone.
class CommonExtension : public SimulatedContext {
 public:
  explicit CommonExtension(std::shared_ptr<SimulatedDevice> device)
      : SimulatedContext(std::move(device)) {
    functions_ = {
        {"getUIID", [this](auto&) { return device_->idFor("device"); }},
        {"getMacAddress", [](auto&) { return "02:00:00:00:00:00"; }},  // what iOS tells everybody
        {"isIAPEnabled", [](auto&) { return true; }},
        {"beginAppPurchase", [this](auto& arguments) { return buy(arguments.at(0).asText()); }},
        {"getAppPurchaseReceipt", [this](auto&) { return receipt_; }},
        {"finishAppPurchase", [this](auto& arguments) { return finish(arguments); }},
        {"setupAppPurchase", [this](auto&) { return deliverUnfinished(); }},
        {"getPriceList",
         [this](auto& arguments) { return reportPrices(arguments.at(0).asList()); }},
        {"finishPriceList", nothing},
        // Neither dialogs nor banners of the system are shown.
        {"showNativeDialog", [](auto&) { return false; }},
        {"createAdBanner", nothing},
        {"showAdBanner", nothing},
        {"hideAdBanner", nothing},
        {"removeAdBanner", nothing},
    };
  }

 private:
  // The answer tells whether the purchase was begun, not whether it succeeded. A product without a
  // price answers false and brings no event. When the player cancels, the answer is still true and
  // iap_purchaseFailed is reported.
  Value buy(const std::string& productId) {
    if (!device_->priceOf(productId)) return false;
    if (const auto receipt = device_->buy(productId)) {
      deliver(*receipt);
    } else {
      report("iap_purchaseFailed");
    }
    return true;
  }

  /// The receipt can be fetched from the moment of the report on.
  void deliver(const std::string& receipt) {
    // The receipt is stored in the same deferred step that tells its event, so a listener that
    // fetches it in its handler gets the right one. Were receipt_ set at once, deliverUnfinished
    // with two purchases would leave the second receipt in place for both events.
    runtime::defer(runtime::guard(this, [this, receipt] {
      receipt_ = receipt;
      tellListener("iap_purchaseSucceeded", "");
    }));
  }

  // Expects the receipt's own text, as getAppPurchaseReceipt gave it, not a product id. Called
  // without arguments, it settles nothing.
  Value finish(const Arguments& receipt) {
    if (!receipt.empty()) device_->settle(receipt.front().asText());
    return nullptr;
  }

  // Brings back what was paid but not finished, for example because the program ended in between.
  // Each receipt gets an event of its own, the oldest first. Nothing is settled here, so a second
  // call delivers the same receipts again.
  Value deliverUnfinished() {
    for (const std::string& receipt : device_->purchases()) deliver(receipt);
    return nullptr;
  }

  // Joins the prices into one text in which each entry starts with a slash: "a" at "$1" and "b" at
  // "$2" give "/a:$1/b:$2". Products that aren't sold are left out, and the event comes even if
  // none remains.
  Value reportPrices(const Value::List& productIds) {
    std::string prices;
    for (const Value& id : productIds) {
      if (const auto price = device_->priceOf(id.asText()))
        prices += "/" + id.asText() + ":" + *price;
    }
    report("iap_priceList", prices);
    return 0;
  }

  // The receipt delivered last. Finishing a purchase doesn't clear it.
  std::string receipt_;
};

/// The store of Android. It sells nothing before its service was started with the store's key, and
/// no product twice before the first one is consumed.
class BillingExtension : public SimulatedContext {
 public:
  explicit BillingExtension(std::shared_ptr<SimulatedDevice> device)
      : SimulatedContext(std::move(device)) {
    functions_ = {
        {"isSupported", [](auto&) { return true; }},
        {"startService", [this](auto&) { return start(); }},
        {"purchase", [this](auto& arguments) { return buy(arguments.at(0).asText()); }},
        {"consume", [this](auto& arguments) { return consume(arguments.at(0).asText()); }},
        {"loadInventory", [this](auto&) { return loadInventory(); }},
        {"loadItemDetails",
         [this](auto& arguments) { return loadDetails(arguments.at(0).asList()); }},
    };
  }

 private:
  /// Stands in for the store's signature.
  static Value::Map signedPurchase(const std::string& receipt) {
    // Depends on the receipt alone, so a purchase carries the same signature when it is bought and
    // whenever the inventory lists it again.
    const std::string signature =
        runtime::toBase64(runtime::sha256(runtime::Bytes(receipt.begin(), receipt.end())));
    return {{"purchase", receipt}, {"signature", signature}};
  }

  // Opens the way for buy, loadInventory and loadDetails, which fail before it; consume works
  // without it. A repeated start only reports again that the service is ready.
  Value start() {
    isStarted_ = true;
    report("SERVICE_READY");
    return nullptr;
  }

  Value buy(const std::string& productId) {
    // Ownership must be looked up before the device is asked to buy, as the new receipt would
    // count as owned. PURCHASE_FAILED covers a service that isn't started, a product still owned,
    // one that isn't sold and a cancelled purchase; its level is just the product id, so the game
    // can't tell these apart.
    const bool isOwned = device_->purchaseOf(productId).has_value();
    const auto receipt = isStarted_ && !isOwned ? device_->buy(productId) : std::nullopt;
    if (receipt) {
      report("PURCHASE_SUCCEEDED", runtime::toJson(signedPurchase(*receipt)));
    } else {
      report("PURCHASE_FAILED", productId);
    }
    return nullptr;
  }

  // Takes a product id, unlike the iOS extension, and settles the oldest open receipt for it. Once
  // none is left, buy accepts the product again and a further consume reports CONSUME_FAILED.
  Value consume(const std::string& productId) {
    const auto receipt = device_->purchaseOf(productId);
    if (receipt) device_->settle(*receipt);
    report(receipt ? "CONSUME_SUCCEEDED" : "CONSUME_FAILED", productId);
    return nullptr;
  }

  // INVENTORY_FAILED means only that the service wasn't started. With nothing unsettled,
  // INVENTORY_LOADED is reported with an empty list. The entries have the shape that
  // PURCHASE_SUCCEEDED tells for a single purchase.
  Value loadInventory() {
    if (!isStarted_) {
      report("INVENTORY_FAILED");
      return nullptr;
    }
    Value::List purchases;
    for (const std::string& receipt : device_->purchases())
      purchases.push_back(signedPurchase(receipt));
    report("INVENTORY_LOADED", runtime::toJson(purchases));
    return nullptr;
  }

  // Products that aren't sold are dropped without notice: three ids of which one is unknown give
  // two entries. The result must therefore be matched by productId, not by position.
  Value loadDetails(const Value::List& productIds) {
    if (!isStarted_) {
      report("ITEM_DETAILS_FAILED");
      return nullptr;
    }
    Value::List details;
    for (const Value& id : productIds) {
      if (const auto price = device_->priceOf(id.asText()))
        details.push_back(Value::Map{{"productId", id}, {"price", *price}});
    }
    report("ITEM_DETAILS_LOADED", runtime::toJson(details));
    return nullptr;
  }

  bool isStarted_ = false;
};

/// Notices on Android, and what else the game wants of that system.
class PushExtension : public SimulatedContext {
 public:
  explicit PushExtension(std::shared_ptr<SimulatedDevice> device)
      : SimulatedContext(std::move(device)) {
    functions_ = {
        {"getPushToken", [this](auto&) { return answer("TOKEN_SUCCESS", device_->idFor("push")); }},
        {"getAdvertisingId",
         [this](auto&) { return answer("ADVERTISING_ID_SUCCESS", device_->idFor("advertising")); }},
        {"getPushEnable", [this](auto&) { return answer("PUSH_ENABLE", noticesOn(*device_)); }},
        {"setKeepScreenFlag",
         [](auto& arguments) {
           runtime::device::keepScreenOn(arguments.at(0).asBool());
           return nullptr;
         }},
    };
  }

 private:
  // The answer travels as an event while the function itself returns null: getPushEnable, for
  // instance, reports PUSH_ENABLE with "true" or "false".
  Value answer(const std::string& code, const std::string& level) {
    report(code, level);
    return nullptr;
  }
};

// 30 is the API level of Android 11, the system that SimulatedPhone::operatingSystem names, so the
// two have to change together.
class AndroidInfo : public SimulatedContext {
 public:
  explicit AndroidInfo(std::shared_ptr<SimulatedDevice> device)
      : SimulatedContext(std::move(device)) {
    functions_ = {{"GetAndroidVersion", [](auto&) { return 30; }}};
  }
};

/// Counts where players come from; here it only tells the id that it gave this phone.
class AttributionExtension : public SimulatedContext {
 public:
  explicit AttributionExtension(std::shared_ptr<SimulatedDevice> device)
      : SimulatedContext(std::move(device)) {
    // The tracking calls are accepted and dropped. The id comes from the device's memory, so it
    // stays the same from one run to the next.
    functions_ = {{"setCollectIMEI", nothing},
                  {"setDeveloperKey", nothing},
                  {"trackAppLaunch", nothing},
                  {"trackEvent", nothing},
                  {"getAppsFlyerUID", [this](auto&) { return device_->idFor("attribution"); }}};
  }
};

}  // namespace

// Null means that this platform has no such extension, which SimulatedPhone::open turns into a
// MissingExtension. The ids that both platforms may use are tried first.
std::unique_ptr<NativeContext> openSimulated(const std::string& extensionId, Platform platform,
                                             const std::shared_ptr<SimulatedDevice>& device) {
  if (auto network = openAdNetwork(extensionId, platform, device)) return network;
  if (extensionId == "com.tallowfin.SmartARNativeExtension")
    return openCameraExtension(platform, device);
  if (extensionId == "ShareExtension") return openShareExtension(platform, device);
  if (extensionId == "AppsFlyerExtension") return std::make_unique<AttributionExtension>(device);
  // This branch always returns, so the ids below it are reached on Android only.
  if (platform == Platform::IOS) {
    if (extensionId == "tuvnative.ane") return std::make_unique<CommonExtension>(device);
    return nullptr;
  }
  if (extensionId == "AndroidBillingExtension") return std::make_unique<BillingExtension>(device);
  if (extensionId == "PushNotificationExtension") return std::make_unique<PushExtension>(device);
  if (extensionId == "com.tallowfin.SoundPoolExt")
    return std::make_unique<SimulatedSoundPool>(device);
  if (extensionId == "yolkmote.ane.AndroidInfoExtension")
    return std::make_unique<AndroidInfo>(device);
  return nullptr;
}

}  // namespace phone
