#include "scene/shop/LessMetalDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void LessMetalDialog::show(int32_t, bool) {
  notBuiltYet("LessMetalDialog");
}

}  // namespace yolkmote
