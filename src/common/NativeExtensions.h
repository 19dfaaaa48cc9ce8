#pragma once

#include <string>

namespace yolkmote {

/// The only door to what the phone itself offers.
class NativeExtensions {
 public:
  static void setup();
  /// Whether the master data lets this version of the phone's system show the company's banners.
  static bool isEnableBannerByPlatformVersion(const std::string& company);
};

}  // namespace yolkmote
