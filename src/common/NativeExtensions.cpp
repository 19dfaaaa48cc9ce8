#include "common/NativeExtensions.h"

#include "common/ads/BannerAdvertisingManager.h"
#include "common/ads/InterstitialAdvertisingManager.h"
#include "common/ads/OfferwallAdvertisingManager.h"
#include "common/ads/VideoAdvertisingManager.h"
#include "data/GameSetting.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "extensions/ARExtension.h"
#include "extensions/AndroidBillingExtensions.h"
#include "extensions/AppsFlyerExtensions.h"
#include "extensions/PushNotificationContext.h"
#include "extensions/ShareExtension.h"
#include "extensions/SystemExtensions.h"
#include "extensions/TuvNativeExtension.h"
#include "extensions/ads/IMobileNativeExtension.h"
#include "net/HttpConnector.h"
#include "platform/runtime/Device.h"
#include "platform/runtime/Shutdown.h"
#include "util/Logger.h"

namespace yolkmote {

using runtime::always;

namespace {

/// One for each extension, empty where the phone lacks it.
struct Bridges {
  std::unique_ptr<TuvNativeExtension> ext;
  std::unique_ptr<ARExtension> ar;
  std::unique_ptr<ShareExtension> share;
  std::unique_ptr<AppsFlyerExtensions> appsFlyer;
  std::unique_ptr<PushNotificationContext> push;
  std::unique_ptr<SystemExtensions> system;
  std::unique_ptr<AndroidBillingExtensions> billing;
};
Bridges bridges;

/// A bridge that can't be made costs nothing but itself.
template <class Bridge>
void create(std::unique_ptr<Bridge>& slot, const std::string& name) {
  try {
    slot = std::make_unique<Bridge>();
  } catch (const std::exception& error) {
    runtime::device::debugPrint(name + " couldn't initialize: " + error.what());
  }
}

bool isSuccess(const std::string& status) {
  return status == TuvNativeEvent::IAPEVENT_SUCCEEDED;
}

/// The extension's list: any character, then the prices with "/" between them.
NativeExtensions::Texts splitPrices(const std::string& list) {
  NativeExtensions::Texts prices;
  for (size_t start = 1; start < list.size();) {
    const size_t end = std::min(list.find('/', start), list.size());
    prices.push_back(list.substr(start, end - start));
    start = end + 1;
  }
  return prices;
}

}  // namespace

void NativeExtensions::setup() {
  runtime::atShutdown(shutdown);
  create(bridges.ext, "TuvNativeExtension");
  if (bridges.ext) bridges.ext->setupLogCallback(always(warn));
  create(bridges.ar, "ARExtension");
  if (bridges.ar) bridges.ar->setDebugMode(true);
  create(bridges.share, "ShareExtension");
  if (bridges.share) bridges.share->setLogEnabled(true);
  create(bridges.appsFlyer, "AppsFlyerExtensions");
  create(bridges.push, "PushContext");
  create(bridges.system, "AndroidInfoContext");
}

void NativeExtensions::warn(const std::string& code, const std::string& level) {
  Logger::warn("code:{} level:{}", code, level);
}

void NativeExtensions::shutdown() {
  bridges = {};
}

void NativeExtensions::adsSetup(const Ptr<vorel::TaskQueue>& queue) {
  ImobileExtension::setup();
  if (DataStorage::getLocalData()->canShowVideo()) VideoAdvertisingManager::setup();
  OfferwallAdvertisingManager::setup();
  BannerAdvertisingManager::setup();
  InterstitialAdvertisingManager::setup(queue);
}

ARExtension* NativeExtensions::AR() {
  return bridges.ar.get();
}

ShareExtension* NativeExtensions::Share() {
  return bridges.share.get();
}

// ---- purchases -----------------------------------------------------------------------------

void NativeExtensions::prepareAndroidBilling() {
  // The store starts with a key that only a session can ask for.
  if (!HttpConnector::main().isLoggedIn()) return;
  if (!bridges.billing) create(bridges.billing, "AndroidBillingExtensions");
  if (bridges.billing) bridges.billing->startService();
}

int32_t NativeExtensions::purchase(
    const std::string& pid, Later<void(int32_t, const std::string&, const std::string&)> callback) {
  if (bridges.billing) {
    bridges.billing->setupPurchaseCallback(
        always([callback](const std::string& status, const std::string& bought,
                          const std::string& signature) {
          callback(isSuccess(status) ? STARTED : FAILED, bought, signature);
        }));
    return bridges.billing->beginAppPurchase(pid) ? STARTED : NOT_STARTED;
  }
  if (!bridges.ext) return NO_STORE;
  if (!bridges.ext->isIAPEnabled()) return PURCHASES_DISABLED;
  bridges.ext->setupIAPCallback(always([callback](const std::string& status, const std::string&) {
    callback(isSuccess(status) ? STARTED : FAILED, bridges.ext->getAppPurchaseReceipt(), "");
    if (!isSuccess(status)) bridges.ext->finishAppPurchase();
  }));
  return bridges.ext->beginAppPurchase(pid) ? STARTED : NOT_STARTED;
}

bool NativeExtensions::requestPriceList(const Texts& pids,
                                        Later<void(int32_t, const Texts&)> callback) {
  if (bridges.billing) {
    bridges.billing->setupItemDetailCallback(callback);
    return bridges.billing->loadItemDetails(pids);
  }
  if (!bridges.ext) return false;
  bridges.ext->setupIAPCallback(
      always([callback](const std::string& status, const std::string& level) {
        const bool isLoaded = status == TuvNativeEvent::IAPEVENT_PRICELIST_SUCCEEDED;
        callback(isLoaded ? 0 : -1, isLoaded ? splitPrices(level) : Texts());
        bridges.ext->finishPriceList();
      }));
  return bridges.ext->requestPriceList(pids) == 0;
}

void NativeExtensions::getInventory(Later<void(const Texts&, const Texts&)> callback) {
  if (!bridges.billing) return callback({}, {});
  bridges.billing->setupInventoryCallback(std::move(callback));
}
void NativeExtensions::resetInventory() {
  if (bridges.billing) bridges.billing->setupInventoryCallback({});
}
void NativeExtensions::consume(const std::string& pid) {
  if (bridges.billing) bridges.billing->consumeItem(pid);
}
void NativeExtensions::finishPurchase(const std::string& receipt) {
  if (bridges.ext) bridges.ext->finishAppPurchase(receipt);
}

bool NativeExtensions::setupAppPurchase(Later<void(int32_t, const std::string&)> callback) {
  if (!bridges.ext) return false;
  bridges.ext->setupIAPCallback(always([callback](const std::string& status, const std::string&) {
    callback(isSuccess(status) ? STARTED : FAILED, bridges.ext->getAppPurchaseReceipt());
  }));
  bridges.ext->setupAppPurchase();
  return true;
}

// ---- the phone and its user ----------------------------------------------------------------

void NativeExtensions::getNativeIdfv(Later<void(const std::string&)> callback) {
  if (bridges.ext) return callback(bridges.ext->getIdfv());
  if (bridges.push) return bridges.push->getAdvertisingId(std::move(callback));
  callback(PushNotificationContext::NO_ID);
}

void NativeExtensions::registerPushNotificationForAndroid(
    Later<void(const std::string&)> callback) {
  if (!bridges.push) return callback("");
  bridges.push->registerToken(std::move(callback));
}

void NativeExtensions::checkPushEnableByOs(Later<void(bool)> callback) {
  if (!GameSetting::hasScreeningFlag(ScreeningDef::FLAG_CHECK_OS_PUSH)) return callback(true);
  if (bridges.push) return bridges.push->getPushEnable(std::move(callback));
  if (bridges.ar) return bridges.ar->getPushNotificatePermissionStatus(std::move(callback));
  callback(true);
}

void NativeExtensions::setKeepScreenFlag(bool on) {
  if (bridges.push) bridges.push->setKeepScreenFlag(on);
}
void NativeExtensions::getAdvertisingId(Later<void(const std::string&)> callback) {
  if (bridges.push) bridges.push->getAdvertisingId(std::move(callback));
}

bool NativeExtensions::isEnableBannerByPlatformVersion(const std::string& company) {
  if (!bridges.system) return true;
  const std::string prefix = phone::current()->isAndroid() ? "android_" : "";
  return GameSetting::isEnableBannerByPlatformVersion(prefix + bridges.system->getPlatformVersion(),
                                                      company);
}

std::string NativeExtensions::getAppsFlyerUid() {
  return bridges.appsFlyer ? bridges.appsFlyer->getAppsFlyerUid() : "";
}
void NativeExtensions::trackEvent(const std::string& name, const std::string& json) {
  if (bridges.appsFlyer) bridges.appsFlyer->trackEvent(name, json);
}

}  // namespace yolkmote
