#include "ui/MoneyShopDialog.h"

#include "engine/Logger.h"

namespace yolkmote {

void MoneyShopDialog::show(int32_t, runtime::Later<void()> callback) {
  Logger::debug("missing: MoneyShopDialog");
  callback();
}

}  // namespace yolkmote
