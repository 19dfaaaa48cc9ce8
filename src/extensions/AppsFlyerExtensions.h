#pragma once

#include <memory>
#include <string>

#include "platform/phone/Phone.h"

namespace yolkmote {

/// The service that tells where players come from.
class AppsFlyerExtensions {
 public:
  /// Reports the launch. Throws phone::MissingExtension.
  AppsFlyerExtensions();

  /// The id that the service gave this phone; empty for none.
  const std::string& getAppsFlyerUid() const { return appsFlyerUid_; }
  void trackEvent(const std::string& name, const std::string& json);

 private:
  std::unique_ptr<phone::NativeContext> context_;
  std::string appsFlyerUid_;
};

}  // namespace yolkmote
