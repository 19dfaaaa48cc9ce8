#include "ui/share/WantedShareDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void WantedShareDialog::show(const std::vector<int32_t>&) {
  notBuiltYet("WantedShareDialog");
}

}  // namespace yolkmote
