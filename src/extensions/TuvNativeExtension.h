#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "platform/phone/Phone.h"

namespace yolkmote {

using runtime::Later;

/// The codes that the maker's extension reports with. Their first three letters name the family.
struct TuvNativeEvent {
  // Purchases and prices.
  static constexpr const char* IAPEVENT_FAILED = "iap_purchaseFailed";
  static constexpr const char* IAPEVENT_SUCCEEDED = "iap_purchaseSucceeded";
  static constexpr const char* IAPEVENT_RESTORED = "iap_purchaseRestored";
  static constexpr const char* IAPEVENT_DEFERRED = "iap_purchaseDeferred";
  static constexpr const char* IAPEVENT_PRICELIST_SUCCEEDED = "iap_priceList";
  static constexpr const char* IAPEVENT_PRICELIST_FAILED = "iap_priceListFailed";
  // The system's banner.
  static constexpr const char* IADEVENT_BANNERACTIONSHOULDBEGIN_NOTLEAVE =
      "iad_bannerActionShouldBegin_notLeave";
  static constexpr const char* IADEVENT_BANNERACTIONSHOULDBEGIN_WILLLEAVE =
      "iad_bannerActionShouldBegin_willLeave";
  static constexpr const char* IADEVENT_BANNERACTIONDIDFINISH = "iad_bannerActionDidFinish";
  static constexpr const char* IADEVENT_BANNERLOADFAILED = "iad_bannerLoadFailed";
  // The system's dialog.
  static constexpr const char* NDBEVENT_BUTTONCLICKED = "ndb_buttonClicked";
  static constexpr const char* NDBEVENT_DIALOGCANCELEDBYSYSTEM = "ndb_dialogCanceledBySystem";
};

/// The maker's own native extension, part of the game on iOS: the store, the id of the phone, and a
/// dialog and a banner of the system.
class TuvNativeExtension {
 public:
  static constexpr int32_t IADPOSITION_PORTRAIT_TOP = 0, IADPOSITION_PORTRAIT_BOTTOM = 1,
                           IADPOSITION_LANDSCAPE_TOP = 2, IADPOSITION_LANDSCAPE_BOTTOM = 3;

  /// Throws phone::MissingExtension.
  TuvNativeExtension();

  // A callback gets the code and the level of every later status of its family. The last one set
  // gets them all.
  using Callback = Later<void(const std::string& code, const std::string& level)>;
  void setupIAPCallback(Callback callback) { iapCallback_ = std::move(callback); }
  void setupIADCallback(Callback callback) { iadCallback_ = std::move(callback); }
  void setupNDBCallback(Callback callback) { ndbCallback_ = std::move(callback); }
  void setupLogCallback(Callback callback) { logCallback_ = std::move(callback); }

  std::string getIdfv();
  std::string getMacAddress();
  bool isNetworkAvailable() const { return true; }
  static bool isAndroidOS();

  // ---- the store ---------------------------------------------------------------------------
  bool isIAPEnabled();  ///< the player may have switched purchases off
  /// False when the store didn't start it. Its end comes to the IAP callback, which fetches the
  /// receipt and finishes the purchase.
  bool beginAppPurchase(const std::string& pid);
  std::string getAppPurchaseReceipt();
  /// The purchase of that receipt; without one, the purchase that has just failed.
  void finishAppPurchase(const std::string& receipt = "");
  /// From now on the store reports the purchases that it delivers by itself.
  void setupAppPurchase();
  /// 0 when the request started. The level of the answer is one character, then "product:price"
  /// for each, with "/" between them.
  int32_t requestPriceList(const std::vector<std::string>& pids);
  void finishPriceList();

  // ---- what the system shows ---------------------------------------------------------------
  bool showNativeDialog(const std::string& title, const std::string& msg, const std::string& btn1,
                        const std::string& btn2 = "", const std::string& btn3 = "");
  void createAdBanner(int32_t position);
  void showAdBanner();
  void hideAdBanner();
  void removeAdBanner();

  /// Closes the extension; no other call may follow.
  void dispose() { context_.reset(); }

 private:
  void route(const std::string& code, const std::string& level);

  std::unique_ptr<phone::NativeContext> context_;
  Callback iapCallback_, iadCallback_, ndbCallback_, logCallback_;
};

}  // namespace yolkmote
