/*
 * Passes purchases, consumption and product details to Android's billing extension and hands its
 * status codes to the callbacks. startService() fetches the key from the game server and starts
 * the service; once that is ready, the inventory is loaded. Requests return at once, and their
 * results come later through onStatus(). Without billing no native call follows the first
 * question.
 */
#include "extensions/AndroidBillingExtensions.h"

#include "data/compati/TuvServletConstants.h"
#include "extensions/TuvNativeExtension.h"
#include "net/HttpConnector.h"
#include "net/PacketUtil.h"
#include "platform/runtime/Json.h"

namespace yolkmote {

using runtime::guard;
using runtime::Value;

namespace {

/// Takes the callback by value: it may put another one in its place.
template <class Callback, class... Args>
void tell(Callback callback, const Args&... args) {
  callback(args...);
}

using Texts = AndroidBillingExtensions::Texts;

}  // namespace

AndroidBillingExtensions::AndroidBillingExtensions()
    : context_(phone::openExtension("AndroidBillingExtension")),
      isSupported_(context_->call("isSupported").asBool()) {
  if (!isSupported_) return;
  context_->listen([this](auto& code, auto& level) { onStatus(code, level); });
}

void AndroidBillingExtensions::startService() {
  if (!isSupported_ || isRunning_) return;
  // isRunning_ turns true only with SERVICE_READY, so a call before that sends another request.
  // guard() ties the answer to this object's life.
  HttpConnector::main().sendRequest(
      PacketUtil::create(TuvServletConstants::PACKET_GET_ANDROID_PUBLIC_KEY),
      guard(this, [this](const Value& answer) {
        if (answer.isList()) context_->call("startService", {answer.at(0).asText()});
      }));
}

void AndroidBillingExtensions::setupInventoryCallback(InventoryCallback callback) {
  // Without billing the callback gets two empty lists at once and isn't kept.
  if (!isSupported_) return callback({}, {});
  inventoryCallback_ = std::move(callback);
  context_->call("loadInventory");
}

bool AndroidBillingExtensions::beginAppPurchase(const std::string& pid) {
  if (isSupported_) context_->call("purchase", {pid});
  return isSupported_;
}

bool AndroidBillingExtensions::consumeItem(const std::string& pid) {
  // True only says that the request was passed on. Success shows later, when the inventory is
  // loaded again.
  if (isSupported_) context_->call("consume", {pid});
  return isSupported_;
}

bool AndroidBillingExtensions::loadItemDetails(const Texts& pids) {
  if (isSupported_)
    context_->call("loadItemDetails", {Value(Value::List(pids.begin(), pids.end()))});
  return isSupported_;
}

void AndroidBillingExtensions::onStatus(const std::string& code, const std::string& level) {
  if (code == "SERVICE_READY") isRunning_ = true;
  if (code == "SERVICE_READY" || code == "CONSUME_SUCCEEDED") {
    // At the start this brings up purchases that were never consumed; after a consumption it gives
    // the callback the list as it stands now.
    context_->call("loadInventory");
  } else if (code == "PURCHASE_SUCCEEDED") {
    const Value bought = runtime::parseJson(level);
    tell(purchaseCallback_, TuvNativeEvent::IAPEVENT_SUCCEEDED, bought["purchase"].asText(),
         bought["signature"].asText());
  } else if (code == "PURCHASE_FAILED") {
    // The product may be one that was paid earlier and not credited yet, so it isn't consumed.
    tell(purchaseCallback_, TuvNativeEvent::IAPEVENT_FAILED, "", "");
  } else if (code == "ITEM_DETAILS_LOADED") {
    reportDetails(level);
  } else if (code == "ITEM_DETAILS_FAILED") {
    tell(itemDetailCallback_, -1, Texts());
  } else if (code == "INVENTORY_LOADED") {
    updateInventory(level);
  } else if (code == "INVENTORY_FAILED") {
    // The callback can't tell this from an empty inventory. Failed details differ: they count -1,
    // while an empty list counts 0.
    tell(inventoryCallback_, Texts(), Texts());
  }
}

void AndroidBillingExtensions::reportDetails(const std::string& details) const {
  Texts prices;
  const Value list = runtime::parseJson(details);
  // Two products priced 1.99 and 4.99 give the count 2 and texts such as "gems:1.99".
  for (const Value& each : list.asList())
    prices.push_back(each["productId"].asText() + ":" + each["price"].asText());
  tell(itemDetailCallback_, static_cast<int32_t>(prices.size()), prices);
}

void AndroidBillingExtensions::updateInventory(const std::string& inventory) const {
  Texts purchases, signatures;
  const Value list = runtime::parseJson(inventory);
  for (const Value& each : list.asList()) {
    // Both lists grow together, so the signature at an index belongs to the purchase at the same
    // index.
    purchases.push_back(each["purchase"].asText());
    signatures.push_back(each["signature"].asText());
  }
  tell(inventoryCallback_, purchases, signatures);
}

}  // namespace yolkmote
