#include "ui/items/ItemDetailDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void ItemDetailDialog::show(const Ptr<ItemParam>&, const std::string&) {
  notBuiltYet("ItemDetailDialog");
}

}  // namespace yolkmote
