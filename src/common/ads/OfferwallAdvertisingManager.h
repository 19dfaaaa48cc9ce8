#pragma once

#include "platform/runtime/Later.h"

namespace yolkmote {

class OfferwallAdvertisingManager {
 public:
  static void setup();
  static bool canShowOfferwall();
  /// Opens the offerwall, or says that it can't be opened now.
  static void showOfferwallAds();
  /// Points earned and not yet claimed; 0 while no offerwall is set up.
  static void getOfferwallPoint(runtime::Later<void(int32_t)> callback);
};

}  // namespace yolkmote
