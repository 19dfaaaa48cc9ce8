/*
 * Plays the stored side of a phone: ids, permissions, purchases and points lie in one object
 * store, and each change is flushed by remember. A purchase starts in buy, which adds a receipt
 * and raises the count of sales; purchases and purchaseOf read the open receipts, and settle takes
 * one away. Troubles are kept outside the store and make the simulation fail on purpose.
 */
#include "platform/phone/SimulatedDevice.h"

#include "platform/phone/Screen.h"
#include "platform/runtime/Clock.h"
#include "platform/runtime/Crypto.h"
#include "platform/runtime/Device.h"
#include "platform/runtime/Json.h"

namespace phone {

namespace {

// Holds a JSON list of texts, each of which is a receipt in JSON itself, so reading a field takes
// two parses.
constexpr const char* PURCHASES = "purchases";
// Counts what was ever sold; settle removes a receipt but leaves this number.
constexpr const char* SALES = "sales";

// CAMERA gives "permission0". The key contains the enumerator's value, so reordering Permission
// would reassign what is already stored.
std::string keyOf(Permission permission) {
  return "permission" + std::to_string(static_cast<int32_t>(permission));
}

/// A damaged memory is put aside by the first attempt, and the phone begins anew.
runtime::ObjectStore openMemory(const std::string& name) {
  try {
    return runtime::ObjectStore(name);
  } catch (const runtime::FileError& error) {
    // Only a FileError earns a second attempt; when that one fails too, the exception reaches the
    // constructor's caller.
    runtime::device::debugPrint(error.what());
    return runtime::ObjectStore(name);
  }
}

}  // namespace

Trouble troubleNamed(const std::string& name) {
  static const std::map<std::string, Trouble> NAMES = {{"no-ads", Trouble::NO_ADS},
                                                       {"ads-fail", Trouble::ADS_FAIL},
                                                       {"refuse", Trouble::REFUSE},
                                                       {"no-camera", Trouble::NO_CAMERA},
                                                       {"no-recording", Trouble::NO_RECORDING},
                                                       {"no-answer", Trouble::NO_ANSWER}};
  const auto found = NAMES.find(name);
  if (found == NAMES.end()) throw std::invalid_argument("there is no trouble " + name);
  return found->second;
}

SimulatedDevice::SimulatedDevice(Platform platform, PriceOf priceOf)
    : priceOf_(std::move(priceOf)),
      memory_(openMemory(platform == Platform::ANDROID ? "phone_android" : "phone_ios")),
      screen_(std::make_unique<Screen>()) {}

// Defined where Screen is a complete type, which its unique_ptr needs for deleting it.
SimulatedDevice::~SimulatedDevice() = default;

void SimulatedDevice::setTrouble(Trouble trouble, bool on) {
  troubles_.erase(trouble);
  if (on) troubles_.insert(trouble);
}

std::string SimulatedDevice::idFor(const std::string& purpose) {
  const std::string key = "id." + purpose;
  // The first request for a purpose makes the id, and later ones return the same. If the flush
  // fails, the id still holds for this run.
  if (memory_.get(key).isNull()) {
    memory_.set(key, runtime::randomUuid());
    remember();
  }
  return memory_.get(key).asText();
}

bool SimulatedDevice::isAllowed(Permission permission) const {
  // The presence of the key is the permission; its value is never looked at.
  return !memory_.get(keyOf(permission)).isNull();
}

void SimulatedDevice::allow(Permission permission) {
  if (isAllowed(permission)) return;
  memory_.set(keyOf(permission), 1);
  remember();
}

std::optional<std::string> SimulatedDevice::buy(const std::string& productId) {
  // An unknown product or a refusal ends here, before the store is changed.
  if (!priceOf(productId) || has(Trouble::REFUSE)) return std::nullopt;
  const std::string receipt =
      runtime::toJson(Value::Map{{"orderId", runtime::randomUuid()},
                                 {"productId", productId},
                                 {"purchaseTime", static_cast<double>(runtime::unixMillis())}});
  const std::vector<std::string> before = purchases();
  std::vector<std::string> after = before;
  after.push_back(receipt);
  // Set ahead of keepPurchases, so that its single flush writes the count and the receipt
  // together.
  memory_.set(SALES, sales() + 1);
  if (keepPurchases(after)) return receipt;
  // What can't be noted isn't sold.
  memory_.set(SALES, sales() - 1);
  // Puts the old list back in memory too. With 4 sales and one open receipt before, a failed flush
  // leaves 4 and one again, not 5 and two.
  keepPurchases(before);
  return std::nullopt;
}

int32_t SimulatedDevice::sales() const {
  return memory_.get(SALES).toInt();
}

std::vector<std::string> SimulatedDevice::purchases() const {
  std::vector<std::string> receipts;
  const Value kept = memory_.get(PURCHASES);
  // Nothing is stored until the first purchase, and there is no text to parse then.
  if (kept.isNull()) return receipts;
  const Value list = runtime::parseJson(kept.asText());
  for (const Value& receipt : list.asList()) receipts.push_back(receipt.asText());
  return receipts;
}

std::optional<std::string> SimulatedDevice::purchaseOf(const std::string& productId) const {
  for (const std::string& receipt : purchases()) {
    // New receipts are appended, so of several for one product the oldest is returned.
    if (runtime::parseJson(receipt)["productId"].asText() == productId) return receipt;
  }
  return std::nullopt;
}

void SimulatedDevice::settle(const std::string& receipt) {
  std::vector<std::string> receipts = purchases();
  // Compares the whole text of the receipt. One that is unknown or already settled erases nothing
  // and causes no write.
  if (std::erase(receipts, receipt)) keepPurchases(receipts);
}

int32_t SimulatedDevice::points(const std::string& company) const {
  return memory_.get("points." + company).toInt();
}

void SimulatedDevice::addPoints(const std::string& company, int32_t more) {
  if (more == 0) return;
  memory_.set("points." + company, points(company) + more);
  remember();
}

bool SimulatedDevice::keepPurchases(const std::vector<std::string>& receipts) {
  // Replaces the whole stored list, so callers pass all receipts that are to remain.
  memory_.set(PURCHASES, runtime::toJson(Value::List(receipts.begin(), receipts.end())));
  return remember(true);
}

bool SimulatedDevice::remember(bool durably) {
  try {
    memory_.flush(durably);
    return true;
  } catch (const runtime::FileError& error) {
    // A failed flush is only printed and answered with false; the changed value stays in memory_.
    // Whoever needs it undone, as buy does, has to do that himself.
    runtime::device::debugPrint(error.what());
    return false;
  }
}

}  // namespace phone
