#include "scene/title/TakeoverSelectDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void TakeoverSelectDialog::show(Later<void(Later<void()>)>) {
  notBuiltYet("TakeoverSelectDialog");
}

}  // namespace yolkmote
