#include "common/ads/BannerAdvertisingManager.h"

namespace yolkmote {

uint32_t BannerAdvertisingManager::showTallowfinNum = 0;
std::optional<std::map<int32_t, int32_t>> BannerAdvertisingManager::showTallowfinBannerNumMap;

void BannerAdvertisingManager::setup() {}
void BannerAdvertisingManager::showBannerAds() {}
void BannerAdvertisingManager::hideAllBanner() {}
void BannerAdvertisingManager::visibleBanner(bool) {}

}  // namespace yolkmote
