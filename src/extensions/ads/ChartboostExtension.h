#pragma once

#include "extensions/ads/AdSdk.h"
#include "extensions/ads/VideoFinish.h"

namespace yolkmote {

/// The videos of Chartboost. The first is asked for when it is made; the library fetches the
/// others.
class ChartboostExtension {
 public:
  ChartboostExtension();
  ChartboostExtension(const ChartboostExtension&) = delete;

  bool canShow() { return sdk_.isReady(AdSdk::VIDEO, LOCATION); }
  void showAd(VideoCallback callback);

 private:
  static constexpr const char* LOCATION = "Default";

  AdSdk sdk_{"ChartboostExtension"};
  VideoFinish finish_{VideoMedia::ADS_VIDEO_CHARTBOOOST_ADS};
};

}  // namespace yolkmote
