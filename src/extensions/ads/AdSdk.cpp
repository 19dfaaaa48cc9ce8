/*
 * Opens an advertising library by its id and hands its events to the handlers registered by name.
 * If the library is missing, context_ stays null and call answers with an empty Value. The helpers
 * in adRules read platform, list entries and player id for the bridges.
 */
#include "extensions/ads/AdSdk.h"

#include "data/device/DataStorage.h"
#include "engine/Engine.h"
#include "platform/phone/Phone.h"
#include "platform/runtime/Crypto.h"
#include "util/Logger.h"

namespace yolkmote {

AdSdk::AdSdk(const std::string& extensionId) {
  try {
    context_ = phone::openExtension(extensionId);
  } catch (const phone::MissingExtension&) {
    Logger::debug("{} is missing: calls to it will fail", extensionId);
  }
  // The handler is looked up when the event arrives, so those added by on after construction are
  // found too.
  listen([this](const std::string& event, const std::string& payload) {
    const auto handler = handlers_.find(event);
    if (handler != handlers_.end()) handler->second(payload);
  });
}

Value AdSdk::call(std::string_view function, const Value::List& arguments) {
  return context_ ? context_->call(function, arguments) : Value();
}

void AdSdk::listen(phone::NativeContext::StatusListener listener) {
  if (context_) context_->listen(std::move(listener));
}

namespace adRules {

bool isAndroid() {
  return Engine::isAndroidPlatform();
}

bool isIos() {
  return Engine::isIosPlatform();
}

std::string textAt(const Texts& texts, int32_t index) {
  // The index may be out of range on either side: -1 gives an empty text, as does 2 in a list of
  // two.
  return texts && index >= 0 && index < std::ssize(*texts) ? (*texts)[index] : "";
}

std::string userId() {
  const std::string& id = DataStorage::getUiid();
  return runtime::toHex(runtime::sha256(runtime::Bytes(id.begin(), id.end())));
}

}  // namespace adRules

}  // namespace yolkmote
