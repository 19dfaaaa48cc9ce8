#include "scene/shop/MetalShopDialog_Yolkmote.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void MetalShopDialog_Yolkmote::show(int32_t, Later<void()> callback) {
  notBuiltYet("MetalShopDialog_Yolkmote");
  callback();
}

}  // namespace yolkmote
