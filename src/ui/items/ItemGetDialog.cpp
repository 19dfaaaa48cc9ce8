#include "ui/items/ItemGetDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void ItemGetDialog::show(const Ptr<GetItemResult>&, Later<void()> callback, const std::string&,
                         const std::string&) {
  notBuiltYet("ItemGetDialog");
  callback();
}

}  // namespace yolkmote
