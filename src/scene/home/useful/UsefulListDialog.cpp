#include "scene/home/useful/UsefulListDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void UsefulListDialog::show(bool) {
  notBuiltYet("UsefulListDialog");
}

}  // namespace yolkmote
