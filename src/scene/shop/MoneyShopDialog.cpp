#include "scene/shop/MoneyShopDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void MoneyShopDialog::show(int32_t, Later<void()> callback) {
  notBuiltYet("MoneyShopDialog");
  callback();
}

}  // namespace yolkmote
