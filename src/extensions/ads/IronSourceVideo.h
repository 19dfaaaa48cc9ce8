#pragma once

#include "extensions/ads/AdSdk.h"
#include "extensions/ads/VideoFinish.h"

namespace yolkmote {

/// The rewarded video of the ironSource library, for both bridges that reach it.
class IronSourceVideo {
 public:
  explicit IronSourceVideo(int32_t medium);
  IronSourceVideo(const IronSourceVideo&) = delete;

  bool canShow() { return sdk.isReady(AdSdk::VIDEO); }
  /// Without a placement the library takes its default.
  void displayAd(VideoCallback callback, const Value& placement = {});
  void onResume() { sdk.call("configure", {"onResume"}); }
  void onPause() { sdk.call("configure", {"onPause"}); }

 protected:
  AdSdk sdk{"IronSourceExtension"};

 private:
  VideoFinish finish_;
};

/// A second bridge to that video, with an app key of its own.
class UnityAdsExtension : public IronSourceVideo {
 public:
  UnityAdsExtension();
};

}  // namespace yolkmote
