#include "ui/MetalShopDialog_Yolkmote.h"

#include "engine/Logger.h"

namespace yolkmote {

void MetalShopDialog_Yolkmote::show(int32_t, runtime::Later<void()> callback) {
  Logger::debug("missing: MetalShopDialog_Yolkmote");
  callback();
}

}  // namespace yolkmote
