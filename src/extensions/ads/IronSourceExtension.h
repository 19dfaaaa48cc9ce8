#pragma once

#include "extensions/ads/VideoFinish.h"

namespace yolkmote {

/// The one door to ironSource: videos, banner, interstitial and offerwall. Until a set-up has found
/// an app key and the library, nothing is ready and nothing happens.
class IronSourceExtension {
 public:
  /// Returns at once after one that has succeeded.
  static void setup();

  static bool canShow();
  static void displayAd(VideoCallback callback);

  /// The banner appears once it is loaded, unless it was hidden meanwhile.
  static bool showBanner();
  static void visibleBanner(bool visible);

  /// Asks for one when none is ready.
  static bool isInterstitialReady();
  static void showInterstitial();

  static bool canShowOfferwall();
  static void showOfferwall();
  /// The callback gets the credits of every later report too, and nothing when the query fails.
  static void getOfferwallPoint(runtime::Later<void(int32_t)> callback);

  static void onResume();
  static void onPause();
};

}  // namespace yolkmote
