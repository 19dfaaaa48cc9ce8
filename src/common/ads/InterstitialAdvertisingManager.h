#pragma once

#include <map>
#include <optional>

#include "vorel/core/TaskQueue.h"

namespace yolkmote {

class InterstitialAdvertisingManager {
 public:
  static void setup(const vorel::Ptr<vorel::TaskQueue>& queue);
  /// Shows one interstitial if the interval has passed, a network has one, and no popup is open.
  static void showInterstitialAds();
  /// Closes what would lie over a message without a close button of its own.
  static void makeWay();

  /// House-interstitial shows since the last packet, which takes and resets them.
  static std::optional<std::map<int32_t, int32_t>> showTallowfinInterMap;
};

}  // namespace yolkmote
