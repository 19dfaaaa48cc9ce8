#pragma once

#include "extensions/ads/AdSdk.h"

namespace yolkmote {

/// The banner of nend. It begins to load, hidden, when it is made.
class NendBannerExtension {
 public:
  NendBannerExtension();
  NendBannerExtension(const NendBannerExtension&) = delete;

  /// While it is not loaded, the last callback given here hears when it is.
  bool canShow(Later<void()> readyCallback);
  /// Loads it anew and shows it.
  void showBanner();
  void visibleBanner(bool visible);

 private:
  AdSdk sdk_{"NendExtension"};
  bool hasAd_ = false, isReady_ = false;
  Later<void()> readyCallback_;
};

}  // namespace yolkmote
