#include "scene/info/FeatureNoticeDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void FeatureNoticeDialog::show(int32_t) {
  notBuiltYet("FeatureNoticeDialog");
}

}  // namespace yolkmote
