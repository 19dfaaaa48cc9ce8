#pragma once

#include <cstdint>
#include <map>
#include <optional>

namespace yolkmote {

/// Chooses who fills the banner strip.
class BannerAdvertisingManager {
 public:
  static void setup();
  /// Hides every banner, then chooses one and shows it.
  static void showBannerAds();
  /// Hides every banner and forgets the choice; none comes until showBannerAds().
  static void hideAllBanner();
  /// Hides or shows the chosen banner without choosing anew.
  static void visibleBanner(bool visible);

  /// House-banner shows since the last packet, which takes and resets them.
  static uint32_t showTallowfinNum;
  static std::optional<std::map<int32_t, int32_t>> showTallowfinBannerNumMap;
};

}  // namespace yolkmote
