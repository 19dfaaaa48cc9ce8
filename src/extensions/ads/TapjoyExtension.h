#pragma once

#include "extensions/ads/VideoFinish.h"

namespace yolkmote {

/// The door to Tapjoy's videos and offerwall. Until it is connected nothing is ready, nothing
/// happens, and there are no points.
class TapjoyExtension {
 public:
  /// The first call connects; a failed connection isn't tried again.
  static void setup();

  static bool canShowTapjoy();
  static void showVideo(VideoCallback callback);
  static bool canShowOfferwall();
  static void showOfferwall();
  static void getOfferwallPoint(runtime::Later<void(int32_t)> callback);
};

}  // namespace yolkmote
