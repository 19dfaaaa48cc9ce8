#include "common/NativeExtensions.h"

namespace yolkmote {

void NativeExtensions::setup() {}
bool NativeExtensions::isEnableBannerByPlatformVersion(const std::string&) {
  return true;
}

}  // namespace yolkmote
