#pragma once

#include "platform/runtime/Later.h"

namespace yolkmote {

/// The offerwall: Tapjoy's for a player who has started the program in Japan, else ironSource's.
/// Tapjoy's is there only once the video manager is set up.
class OfferwallAdvertisingManager {
 public:
  static constexpr int32_t ADS_OFFERWALL_TAPJOY = 0, ADS_OFFERWALL_IRONSOURCE = 1;

  static void setup();
  static bool canShowOfferwall();
  /// Opens the offerwall, or says that it can't be opened now.
  static void showOfferwallAds();
  /// Points earned since the last query; 0 while no offerwall is set up.
  static void getOfferwallPoint(runtime::Later<void(int32_t)> callback);
};

}  // namespace yolkmote
