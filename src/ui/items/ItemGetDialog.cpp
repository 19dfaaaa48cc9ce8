#include "ui/items/ItemGetDialog.h"

#include "util/Logger.h"

namespace yolkmote {

void ItemGetDialog::show(const Ptr<GetItemResult>&, runtime::Later<void()> callback,
                         const std::string&, const std::string&) {
  Logger::debug("missing: ItemGetDialog");
  callback();
}

}  // namespace yolkmote
