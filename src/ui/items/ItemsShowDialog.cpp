#include "ui/items/ItemsShowDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void ItemsShowDialog::show(const std::vector<Ptr<ItemParam>>&, Later<void()> callback,
                           const std::string&, const std::string&) {
  notBuiltYet("ItemsShowDialog");
  callback();
}

}  // namespace yolkmote
