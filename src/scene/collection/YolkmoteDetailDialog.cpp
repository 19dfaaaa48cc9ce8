#include "scene/collection/YolkmoteDetailDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void YolkmoteDetailDialog::show(const std::vector<Ptr<YolkmoteDef>>&, int32_t, bool) {
  notBuiltYet("YolkmoteDetailDialog");
}

void YolkmoteDetailDialog::tryCook(const Ptr<YolkmoteDef>&, Later<void()>) {
  notBuiltYet("YolkmoteDetailDialog");
}

void YolkmoteDetailDialog::addWantedYolkmote(const Ptr<YolkmoteDef>&, Later<void()>) {
  notBuiltYet("YolkmoteDetailDialog");
}

}  // namespace yolkmote
