#include "scene/ar/StampDetailDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void StampDetailDialog::show(int32_t) {
  notBuiltYet("StampDetailDialog");
}

}  // namespace yolkmote
