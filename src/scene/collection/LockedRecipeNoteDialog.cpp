#include "scene/collection/LockedRecipeNoteDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void LockedRecipeNoteDialog::show(int32_t) {
  notBuiltYet("LockedRecipeNoteDialog");
}

}  // namespace yolkmote
