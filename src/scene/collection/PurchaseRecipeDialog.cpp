#include "scene/collection/PurchaseRecipeDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void PurchaseRecipeDialog::show(int32_t, Later<void()>) {
  notBuiltYet("PurchaseRecipeDialog");
}

}  // namespace yolkmote
