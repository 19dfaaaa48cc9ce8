#include "scene/collection/HappeningDetailDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void HappeningDetailDialog::show(int32_t) {
  notBuiltYet("HappeningDetailDialog");
}

}  // namespace yolkmote
