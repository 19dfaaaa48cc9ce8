#include "ui/items/ConvertDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void ConvertDialog::show(const std::vector<Ptr<ItemParam>>&, const std::vector<Ptr<ConvertParam>>&,
                         Later<void()> callback) {
  notBuiltYet("ConvertDialog");
  callback();
}

}  // namespace yolkmote
