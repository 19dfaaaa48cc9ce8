/*
 * Answers the game's requests for extensions, permissions and notices from one SimulatedDevice,
 * which the opened extensions share.
 */
#include "platform/phone/SimulatedPhone.h"

#include "platform/phone/SimulatedExtensions.h"
#include "platform/runtime/Deferred.h"

namespace phone {

SimulatedPhone::SimulatedPhone(Platform platform, SimulatedDevice::PriceOf priceOf)
    : platform_(platform),
      device_(std::make_shared<SimulatedDevice>(platform, std::move(priceOf))) {}

std::string SimulatedPhone::operatingSystem() const {
  return isAndroid() ? "Android 11" : "iPhone OS 15.2";
}

std::unique_ptr<NativeContext> SimulatedPhone::open(const std::string& extensionId,
                                                    const std::string&) {
  if (auto context = openSimulated(extensionId, platform_, device_)) return context;
  throw MissingExtension("no extension " + extensionId);
}

void SimulatedPhone::requestPermission(Permission permission, Later<void(bool)> callback) {
  // REFUSE only holds back the new grant. The answer is then read from the device, not concluded
  // from the trouble, and reaches the callback deferred.
  if (!device_->has(Trouble::REFUSE)) device_->allow(permission);
  const bool isAllowed = device_->isAllowed(permission);
  runtime::defer(runtime::always([=] { callback(isAllowed); }));
}

void SimulatedPhone::subscribeToNotices(Later<void(const std::string&)> callback) {
  // A refusal is silent: the callback is dropped and gets no token.
  if (device_->has(Trouble::REFUSE)) return;
  runtime::defer(runtime::always([callback, token = device_->idFor("push")] { callback(token); }));
}

}  // namespace phone
