#include "scene/info/InfoListDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void InfoListDialog::show(Later<void()> callback, int32_t) {
  notBuiltYet("InfoListDialog");
  callback();
}

}  // namespace yolkmote
