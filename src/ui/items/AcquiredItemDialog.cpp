#include "ui/items/AcquiredItemDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void AcquiredItemDialog::show(const std::vector<Ptr<ItemParam>>&,
                              const std::vector<Ptr<ConvertParam>>&, Later<void()> callback,
                              int32_t) {
  notBuiltYet("AcquiredItemDialog");
  callback();
}

}  // namespace yolkmote
