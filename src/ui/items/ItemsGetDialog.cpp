#include "ui/items/ItemsGetDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void ItemsGetDialog::show(const std::vector<Ptr<GetItemResult>>&, Later<void()> callback,
                          const std::string&, const std::string&) {
  notBuiltYet("ItemsGetDialog");
  callback();
}

}  // namespace yolkmote
