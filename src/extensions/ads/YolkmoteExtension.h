#pragma once

#include "extensions/ads/AdSdk.h"

namespace yolkmote {

/// The maker's own extension for i-mobile on Android. A placement is partner, media and spot, and
/// for the banner a fourth text. Each object has a context of its own, and hears only that one.
class YolkmoteExtension {
 public:
  using Placement = std::vector<std::string>;

  /// Statuses of level "banner" tell by the code "true" that a banner is ready; one of level
  /// "inline" tells that the interstitial was closed.
  explicit YolkmoteExtension(phone::NativeContext::StatusListener listener) {
    sdk_.listen(std::move(listener));
  }

  bool prePareImobileInterstitial(const Placement& at) {
    return call("PrePareImobileInterstitial", at);
  }
  bool displayImobileInterstitial(const Placement& at) {
    return call("DisplayImobileInterstitial", at);
  }
  void visibleImobileInterstitial(bool visible) {
    sdk_.call("VisibleDisplayImobileInline", {visible});
  }
  void removeImobileInterstitial() {
    // The native side is told twice.
    sdk_.call("RemoveImobileInline");
    sdk_.call("RemoveImobileInline");
  }
  /// Starts its load.
  bool displayImobileBanner(const Placement& at) { return call("DisplayImobileBanner", at); }
  void visibleImobileBanner(bool visible) { sdk_.call("VisibleDisplayImobile", {visible}); }

 private:
  bool call(const char* function, const Placement& at) {
    return sdk_.call(function, Value::List(at.begin(), at.end())).toBool();
  }

  AdSdk sdk_{"yolkmote.ane.yolkmoteExtension"};
};

}  // namespace yolkmote
