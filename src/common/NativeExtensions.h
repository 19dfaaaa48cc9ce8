#pragma once

#include <string>
#include <vector>

#include "platform/runtime/Later.h"
#include "vorel/core/TaskQueue.h"

namespace yolkmote {

using runtime::Later;
using runtime::Ptr;
class ARExtension;
class ShareExtension;

/// The only door to what the phone itself offers: its stores, notices, screen and identity. What
/// this phone lacks answers as told at each operation.
class NativeExtensions {
 public:
  static void setup();
  static void shutdown();  ///< drops all that waits for an answer of the phone
  static void warn(const std::string& code, const std::string& level);  ///< what the phone reports
  /// Starts the advertising networks; what they load becomes tasks of the queue.
  static void adsSetup(const Ptr<vorel::TaskQueue>& queue);

  /// The extension of the camera; null where there is none.
  static ARExtension* AR();
  /// The share sheet; null where there is none.
  static ShareExtension* Share();

  // ---- purchases ---------------------------------------------------------------------------
  static constexpr int32_t STARTED = 0, NO_STORE = -1, PURCHASES_DISABLED = -2, FAILED = -3,
                           NOT_STARTED = -4;
  using Texts = std::vector<std::string>;

  static void prepareAndroidBilling();  ///< after each login; elsewhere nothing happens
  /// Answers how it started; the callback gets STARTED or FAILED, the receipt and its signature.
  /// What was bought stays in the store until it is consumed on Android, or finished on iOS.
  static int32_t purchase(const std::string& pid,
                          Later<void(int32_t, const std::string&, const std::string&)> callback);
  /// False without a store. The callback gets a negative code, or one of 0 and more with a text
  /// "product:price" for each product.
  static bool requestPriceList(const Texts& pids, Later<void(int32_t, const Texts&)> callback);
  /// Purchases that were paid and not consumed, and their signatures; called again after every
  /// later change until resetInventory(). At once and empty without a store that keeps them.
  static void getInventory(Later<void(const Texts&, const Texts&)> callback);
  static void resetInventory();
  static void consume(const std::string& pid);
  static void finishPurchase(const std::string& receipt);
  /// From now on the callback gets the receipts that the store delivers by itself; false where
  /// there is no such store.
  static bool setupAppPurchase(Later<void(int32_t, const std::string&)> callback);

  // ---- the phone and its user --------------------------------------------------------------
  /// An id of the phone; 36 zeros where it tells none.
  static void getNativeIdfv(Later<void(const std::string&)> callback);
  static void registerPushNotificationForAndroid(Later<void(const std::string&)> callback);
  /// Whether the phone shows the game's notices; true where that can't be known.
  static void checkPushEnableByOs(Later<void(bool)> callback);
  static void setKeepScreenFlag(bool on);
  static void getAdvertisingId(Later<void(const std::string&)> callback);  ///< Android only
  /// Whether the master data lets this version of the phone's system show the company's banners.
  static bool isEnableBannerByPlatformVersion(const std::string& company);
  static std::string getAppsFlyerUid();  ///< empty for none
  static void trackEvent(const std::string& name, const std::string& json);
};

}  // namespace yolkmote
