/*
 * Answers a request for this dialog by passing its name to notBuiltYet.
 */
#include "scene/collection/CookingGuideDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void CookingGuideDialog::show(Later<void()>) {
  notBuiltYet("CookingGuideDialog");
}

}  // namespace yolkmote
