#pragma once

#include "extensions/ads/AdSdk.h"
#include "extensions/ads/VideoFinish.h"

namespace yolkmote {

/// The video and the interstitial of nend. Both begin to load when it is made.
class NendExtension {
 public:
  NendExtension();
  NendExtension(const NendExtension&) = delete;

  bool canShow() { return sdk_.isReady(AdSdk::VIDEO); }
  void displayAd(VideoCallback callback);

  /// Whether one was asked for; it may have failed to load.
  bool canShowInterstitial() const { return isInterstitialUsable_; }
  /// Whether it came.
  bool showInterstitial();

 private:
  void setupVideo(const adRules::Texts& ids);
  void setupInterstitial(const adRules::Texts& ids);

  AdSdk sdk_{"NendExtension"};
  VideoFinish finish_{VideoMedia::ADS_VIDEO_NEND};
  std::string interstitialSpot_;
  bool isInterstitialUsable_ = false;
};

}  // namespace yolkmote
