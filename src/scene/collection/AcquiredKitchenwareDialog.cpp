#include "scene/collection/AcquiredKitchenwareDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void AcquiredKitchenwareDialog::show(Later<void()> callback) {
  notBuiltYet("AcquiredKitchenwareDialog");
  callback();
}

}  // namespace yolkmote
