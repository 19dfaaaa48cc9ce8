#include "scene/collection/LockedRecipeDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void LockedRecipeDialog::show(int32_t) {
  notBuiltYet("LockedRecipeDialog");
}

}  // namespace yolkmote
