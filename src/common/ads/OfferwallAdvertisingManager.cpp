#include "common/ads/OfferwallAdvertisingManager.h"

namespace yolkmote {

void OfferwallAdvertisingManager::setup() {}
bool OfferwallAdvertisingManager::canShowOfferwall() {
  return false;
}
void OfferwallAdvertisingManager::showOfferwallAds() {}
void OfferwallAdvertisingManager::getOfferwallPoint(runtime::Later<void(int32_t)> callback) {
  callback(0);
}

}  // namespace yolkmote
