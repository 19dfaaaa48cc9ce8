#include "common/ads/OfferwallAdvertisingManager.h"

namespace yolkmote {

void OfferwallAdvertisingManager::setup() {}
void OfferwallAdvertisingManager::getOfferwallPoint(runtime::Later<void(int32_t)> callback) {
  callback(0);
}

}  // namespace yolkmote
