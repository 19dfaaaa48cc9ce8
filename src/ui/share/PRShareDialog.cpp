#include "ui/share/PRShareDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void PRShareDialog::show(int32_t, const Ptr<runtime::Bitmap>&, Later<void()> callback) {
  notBuiltYet("PRShareDialog");
  callback();
}

}  // namespace yolkmote
