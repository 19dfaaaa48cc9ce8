#include "common/NativeExtensions.h"

namespace yolkmote {

// A phone without any extension.

void NativeExtensions::setup() {}
void NativeExtensions::adsSetup(const Ptr<vorel::TaskQueue>&) {}
void NativeExtensions::prepareAndroidBilling() {}
int32_t NativeExtensions::purchase(const std::string&,
                                   Later<void(int32_t, const std::string&, const std::string&)>) {
  return NO_STORE;
}
bool NativeExtensions::requestPriceList(const Texts&, Later<void(int32_t, const Texts&)>) {
  return false;
}
void NativeExtensions::getInventory(Later<void(const Texts&, const Texts&)> callback) {
  callback({}, {});
}
void NativeExtensions::resetInventory() {}
void NativeExtensions::consume(const std::string&) {}
bool NativeExtensions::setupAppPurchase(Later<void(int32_t, const std::string&)>) {
  return false;
}
void NativeExtensions::getNativeIdfv(Later<void(const std::string&)> callback) {
  callback(std::string(36, '0'));
}
void NativeExtensions::registerPushNotificationForAndroid(
    Later<void(const std::string&)> callback) {
  callback("");
}
void NativeExtensions::checkPushEnableByOs(Later<void(bool)> callback) {
  callback(true);
}
void NativeExtensions::setKeepScreenFlag(bool) {}
void NativeExtensions::getAdvertisingId(Later<void(const std::string&)>) {}
bool NativeExtensions::isEnableBannerByPlatformVersion(const std::string&) {
  return true;
}
std::string NativeExtensions::getAppsFlyerUid() {
  return "";
}
void NativeExtensions::trackEvent(const std::string&, const std::string&) {}

}  // namespace yolkmote
