#include "ui/items/ItemsGetDialog.h"

#include "util/Logger.h"

namespace yolkmote {

void ItemsGetDialog::show(const std::vector<Ptr<GetItemResult>>&, runtime::Later<void()> callback,
                          const std::string&, const std::string&) {
  Logger::debug("missing: ItemsGetDialog");
  callback();
}

}  // namespace yolkmote
