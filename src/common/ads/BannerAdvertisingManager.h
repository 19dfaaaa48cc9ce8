#pragma once

#include <cstdint>
#include <map>
#include <optional>

namespace yolkmote {

/// Chooses who fills the banner strip.
class BannerAdvertisingManager {
 public:
  static void setup();
  static void showBannerAds();
  /// Hides or shows the chosen banner without choosing anew.
  static void visibleBanner(bool visible);

  /// House-banner shows since the last packet, which takes and resets them.
  static uint32_t showTallowfinNum;
  static std::optional<std::map<int32_t, int32_t>> showTallowfinBannerNumMap;
};

}  // namespace yolkmote
