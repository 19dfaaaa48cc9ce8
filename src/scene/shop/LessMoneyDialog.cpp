#include "scene/shop/LessMoneyDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void LessMoneyDialog::show(int32_t) {
  notBuiltYet("LessMoneyDialog");
}

}  // namespace yolkmote
