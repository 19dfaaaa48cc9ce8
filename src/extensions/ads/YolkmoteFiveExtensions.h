#pragma once

#include "extensions/ads/AdSdk.h"

namespace yolkmote {

/// An advertisement of Five, which stands where it is told.
class YolkmoteFiveExtensions {
 public:
  static constexpr int32_t TYPE_BANNER = 0;

  explicit YolkmoteFiveExtensions(int32_t type, bool testMode = false);

  /// Replaces the ad by a new one, in pixels of the window. False when that isn't loaded at once;
  /// it then stays unseen.
  bool showAd(int32_t width, int32_t x, int32_t y);
  void clear();
  bool canshow() { return hasAd_ && sdk_.isReady(AdSdk::BANNER); }

 private:
  AdSdk sdk_{"FiveExtension"};
  std::string slotId_;
  bool hasAd_ = false;
};

}  // namespace yolkmote
