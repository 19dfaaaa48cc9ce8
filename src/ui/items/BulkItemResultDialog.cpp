#include "ui/items/BulkItemResultDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void BulkItemResultDialog::show(const std::vector<Ptr<GetItemResult>>&, Later<void()> callback,
                                const std::string&, const std::string&) {
  notBuiltYet("BulkItemResultDialog");
  callback();
}

}  // namespace yolkmote
