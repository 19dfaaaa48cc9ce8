#include "scene/collection/YolkmoteShortageDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void YolkmoteShortageDialog::show(int32_t) {
  notBuiltYet("YolkmoteShortageDialog");
}

}  // namespace yolkmote
