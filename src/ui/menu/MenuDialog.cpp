#include "ui/menu/MenuDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void MenuDialog::show() {
  notBuiltYet("MenuDialog");
}

}  // namespace yolkmote
