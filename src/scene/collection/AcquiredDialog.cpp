/*
 * Chains the two dialogs: recipe notes are looked for only when the kitchenware's callback runs,
 * and `then` follows them.
 */
#include "scene/collection/AcquiredDialog.h"

#include "scene/collection/AcquiredKitchenwareDialog.h"
#include "scene/collection/AcquiredRecipeNoteDialog.h"

namespace yolkmote {

void showAcquired(Later<void()> then) {
  AcquiredKitchenwareDialog::show(always([then] { AcquiredRecipeNoteDialog::show(then); }));
}

}  // namespace yolkmote
