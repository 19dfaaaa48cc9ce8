#include "scene/friend/PresentMoneyAndFriendlyDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void PresentMoneyAndFriendlyDialog::show(Later<void()> callback) {
  notBuiltYet("PresentMoneyAndFriendlyDialog");
  callback();
}

}  // namespace yolkmote
