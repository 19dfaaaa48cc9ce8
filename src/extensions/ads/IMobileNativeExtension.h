#pragma once

#include "extensions/ads/AdSdk.h"
#include "platform/quorral/events/EventDispatcher.h"

namespace yolkmote {

/// The statuses of the extension below; it passes the last two on as events.
struct IMobileEvent {
  static constexpr const char* LOG_EVENT = "log_event";
  static constexpr const char* ERROR_EVENT = "error_log_event";
  static constexpr const char* REMOVED_INTERSTITIAL_EVENT = "removed_interstitial_event";
  static constexpr const char* DISPLAYABLE_INTERSTITIAL_EVENT = "displayable_interstitial_event";
  static constexpr const char* NOT_DISPLAYABLE_INTERSTITIAL_EVENT =
      "not_displayable_interstitial_event";
};

/// The maker's own extension for i-mobile on iOS. A placement is partner, media and spot, and for
/// the banner a fourth text.
class IMobileNativeExtension : public quorral::EventDispatcher {
 public:
  using Placement = std::vector<std::string>;

  IMobileNativeExtension();

  void setupInterstitial(const Placement& at) { call("setupInterstitial", at); }
  bool displayImobileInterstitial(const Placement& at) {
    return call("displayInterstitial", at).toBool();
  }
  void removeImobileInterstitial() { sdk_.call("removeInterstitial"); }
  /// Called at every removal.
  void setRemovedInterstitialCallback(Later<void()> callback) { removed_ = std::move(callback); }
  void displayImobileBanner(const Placement& at) { call("displayBanner", at); }
  void visibleImobileBanner(bool visible) { sdk_.call("visibleBanner", {visible}); }
  /// Prints the native side's log lines.
  void setDebugMode(bool on) { isDebugMode_ = on; }

 private:
  Value call(const char* function, const Placement& at) {
    return sdk_.call(function, Value::List(at.begin(), at.end()));
  }

  AdSdk sdk_{"com.tallowfin.IMobileNativeExtension"};
  Later<void()> removed_;
  bool isDebugMode_ = false;
};

/// The one such extension that the managers share.
class ImobileExtension {
 public:
  static void setup() { get(); }
  static IMobileNativeExtension& get();
};

}  // namespace yolkmote
