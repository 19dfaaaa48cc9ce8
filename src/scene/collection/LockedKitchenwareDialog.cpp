/*
 * Answers a request for the kitchenware notice by calling notBuiltYet.
 */
#include "scene/collection/LockedKitchenwareDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void LockedKitchenwareDialog::show() {
  notBuiltYet("LockedKitchenwareDialog");
}

}  // namespace yolkmote
