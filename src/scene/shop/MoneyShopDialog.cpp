#include "scene/shop/MoneyShopDialog.h"

#include "util/Logger.h"

namespace yolkmote {

void MoneyShopDialog::show(int32_t, runtime::Later<void()> callback) {
  Logger::debug("missing: MoneyShopDialog");
  callback();
}

}  // namespace yolkmote
