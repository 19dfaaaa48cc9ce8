#include "common/ads/InterstitialAdvertisingManager.h"

namespace yolkmote {

std::optional<std::map<int32_t, int32_t>> InterstitialAdvertisingManager::showTallowfinInterMap;

void InterstitialAdvertisingManager::setup(const vorel::Ptr<vorel::TaskQueue>&) {}
void InterstitialAdvertisingManager::showInterstitialAds() {}

}  // namespace yolkmote
