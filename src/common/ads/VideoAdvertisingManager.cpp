#include "common/ads/VideoAdvertisingManager.h"

namespace yolkmote {

void VideoAdvertisingManager::setup() {}

}  // namespace yolkmote
