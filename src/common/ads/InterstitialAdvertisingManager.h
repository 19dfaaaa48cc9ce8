#pragma once

#include <map>
#include <optional>

#include "vorel/core/TaskQueue.h"

namespace yolkmote {

class InterstitialAdvertisingManager {
 public:
  static void setup(const vorel::Ptr<vorel::TaskQueue>& queue);
  /// Shows one interstitial if the interval has passed and a network has one.
  static void showInterstitialAds();

  /// House-interstitial shows since the last packet, which takes and resets them.
  static std::optional<std::map<int32_t, int32_t>> showTallowfinInterMap;
};

}  // namespace yolkmote
