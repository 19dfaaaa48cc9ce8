#pragma once

#include <map>
#include <optional>

#include "platform/phone/NativeContext.h"

namespace yolkmote {

using runtime::Later;
using runtime::Value;

/// The native library of an advertising company. Where the phone lacks it, every call does nothing
/// and nothing is ever ready.
class AdSdk {
 public:
  static constexpr const char *BANNER = "banner", *INTERSTITIAL = "interstitial",
                              *VIDEO = "rewardedvideo", *OFFERWALL = "offerwall";
  using Handler = std::function<void(const std::string& payload)>;

  explicit AdSdk(const std::string& extensionId);
  explicit operator bool() const { return context_ != nullptr; }

  Value call(std::string_view function, const Value::List& arguments = {});
  void load(const char* kind, const Value& placement = {}) { call("load", {kind, placement}); }
  bool isReady(const char* kind, const Value& placement = {}) {
    return call("isReady", {kind, placement}).toBool();
  }
  /// The library's result: 0 when it shows.
  int32_t show(const char* kind, const Value& placement = {}) {
    return call("show", {kind, placement}).toInt(1);
  }
  void showBanner(bool visible) { visible ? void(show(BANNER)) : void(call("hideBanner")); }

  /// One handler for each event; events without one are dropped.
  void on(const std::string& event, Handler handler) { handlers_[event] = std::move(handler); }
  /// Hears every event instead.
  void listen(phone::NativeContext::StatusListener listener);

 private:
  std::unique_ptr<phone::NativeContext> context_;
  std::map<std::string, Handler> handlers_;
};

/// What the bridges read in the rules.
namespace adRules {

using Texts = std::optional<std::vector<std::string>>;

bool isAndroid();
bool isIos();
/// A machine that is no phone takes the second.
template <class T>
const T& androidOr(const T& android, const T& other) {
  return isAndroid() ? android : other;
}
template <class T>
const T& iosOr(const T& ios, const T& other) {
  return isIos() ? ios : other;
}
/// Empty where the list, or that element, is missing.
std::string textAt(const Texts& texts, int32_t index);

/// Who the player is to a company. The installation id itself would let it log in as him.
std::string userId();

}  // namespace adRules

}  // namespace yolkmote
