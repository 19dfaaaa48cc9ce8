#include "ui/share/YolkmoteShareDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void YolkmoteShareDialog::show(const std::vector<int32_t>&) {
  notBuiltYet("YolkmoteShareDialog");
}

void YolkmoteShareDialog::showFromGacha(int32_t, int32_t) {
  notBuiltYet("YolkmoteShareDialog");
}

}  // namespace yolkmote
