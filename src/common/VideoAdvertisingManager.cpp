#include "common/VideoAdvertisingManager.h"

namespace yolkmote {

void VideoAdvertisingManager::setup() {}

}  // namespace yolkmote
