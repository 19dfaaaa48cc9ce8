#include "ui/items/UsefulDetailDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void UsefulDetailDialog::show(int32_t, runtime::Later<void()>) {
  notBuiltYet("UsefulDetailDialog");
}

}  // namespace yolkmote
