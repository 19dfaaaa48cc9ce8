#include "scene/collection/AcquiredRecipeNoteDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void AcquiredRecipeNoteDialog::show(Later<void()> callback) {
  notBuiltYet("AcquiredRecipeNoteDialog");
  callback();
}

}  // namespace yolkmote
