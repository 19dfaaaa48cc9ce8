#include "scene/decoration/DecorationPurchaseDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void DecorationPurchaseDialog::show(const Ptr<ItemParam>&, Later<void()>) {
  notBuiltYet("DecorationPurchaseDialog");
}

}  // namespace yolkmote
