#include "scene/collection/WantedListDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void WantedListDialog::show(Later<void(const Ptr<YolkmoteDef>&)>) {
  notBuiltYet("WantedListDialog");
}

}  // namespace yolkmote
