#pragma once

#include <cstdint>
#include <map>
#include <optional>

namespace yolkmote {

/// Chooses who fills the banner strip: in Japan one of four networks or the house banner, in turns
/// or by chance; elsewhere only the house banner.
class BannerAdvertisingManager {
 public:
  static constexpr int32_t ADS_BANNER_NONE = -1, ADS_BANNER_IMOBILE = 0, ADS_BANNER_NEND = 1,
                           ADS_BANNER_FIVE = 2, ADS_BANNER_IRONSOURCE = 3, ADS_BANNER_PROMOTION = 4;
  /// The level at which i-mobile on Android reports whether its banner is ready.
  static constexpr const char* ADS_BANNER_IMOBILE_EVENT = "banner";

  static void setup();
  /// Hides every banner, then chooses one and shows it.
  static void showBannerAds();
  /// The same for new rates, which may come at any time: it waits out a visibleBanner(false).
  static void ratesChanged();
  // After either of these has hidden the banner, the next turn and a network that has become ready
  // wait for visibleBanner(true) or showBannerAds().
  /// Hides every banner and forgets the choice. A visibleBanner(true) counts only after a further
  /// visibleBanner(false): a fade that runs ends with one.
  static void hideAllBanner();
  /// Hides or shows the chosen banner without choosing anew.
  static void visibleBanner(bool visible);
  static int32_t getCurrentBannerId();

  /// The house banner has turned to the setting of this id.
  static void updateTallowfinBannerShowingCount(int32_t id);
  /// House-banner shows since the last packet, which takes and resets them.
  static uint32_t showTallowfinNum;
  static std::optional<std::map<int32_t, int32_t>> showTallowfinBannerNumMap;
};

}  // namespace yolkmote
