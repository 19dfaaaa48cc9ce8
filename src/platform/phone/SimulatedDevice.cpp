#include "platform/phone/SimulatedDevice.h"

#include "platform/runtime/Clock.h"
#include "platform/runtime/Crypto.h"
#include "platform/runtime/Json.h"

namespace phone {

namespace {

constexpr const char* PURCHASES = "purchases";

std::string keyOf(Permission permission) {
  return "permission" + std::to_string(static_cast<int32_t>(permission));
}

}  // namespace

SimulatedDevice::SimulatedDevice(Platform platform, PriceOf priceOf)
    : priceOf_(std::move(priceOf)),
      memory_(platform == Platform::ANDROID ? "phone_android" : "phone_ios") {}

std::string SimulatedDevice::idFor(const std::string& purpose) {
  const std::string key = "id." + purpose;
  if (memory_.get(key).isNull()) {
    memory_.set(key, runtime::randomUuid());
    memory_.flush();
  }
  return memory_.get(key).asText();
}

bool SimulatedDevice::isAllowed(Permission permission) const {
  return !memory_.get(keyOf(permission)).isNull();
}

void SimulatedDevice::allow(Permission permission) {
  if (isAllowed(permission)) return;
  memory_.set(keyOf(permission), 1);
  memory_.flush();
}

std::optional<std::string> SimulatedDevice::buy(const std::string& productId) {
  if (!priceOf(productId)) return std::nullopt;
  const std::string receipt =
      runtime::toJson(Value::Map{{"orderId", runtime::randomUuid()},
                                 {"productId", productId},
                                 {"purchaseTime", static_cast<double>(runtime::unixMillis())}});
  std::vector<std::string> receipts = purchases();
  receipts.push_back(receipt);
  keepPurchases(receipts);
  return receipt;
}

std::vector<std::string> SimulatedDevice::purchases() const {
  std::vector<std::string> receipts;
  const Value kept = memory_.get(PURCHASES);
  if (kept.isNull()) return receipts;
  const Value list = runtime::parseJson(kept.asText());
  for (const Value& receipt : list.asList()) receipts.push_back(receipt.asText());
  return receipts;
}

std::optional<std::string> SimulatedDevice::purchaseOf(const std::string& productId) const {
  for (const std::string& receipt : purchases()) {
    if (runtime::parseJson(receipt)["productId"].asText() == productId) return receipt;
  }
  return std::nullopt;
}

void SimulatedDevice::settle(const std::string& receipt) {
  std::vector<std::string> receipts = purchases();
  if (std::erase(receipts, receipt)) keepPurchases(receipts);
}

void SimulatedDevice::keepPurchases(const std::vector<std::string>& receipts) {
  memory_.set(PURCHASES, runtime::toJson(Value::List(receipts.begin(), receipts.end())));
  memory_.flush();
}

}  // namespace phone
