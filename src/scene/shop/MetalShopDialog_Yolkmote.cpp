#include "scene/shop/MetalShopDialog_Yolkmote.h"

#include "util/Logger.h"

namespace yolkmote {

void MetalShopDialog_Yolkmote::show(int32_t, runtime::Later<void()> callback) {
  Logger::debug("missing: MetalShopDialog_Yolkmote");
  callback();
}

}  // namespace yolkmote
