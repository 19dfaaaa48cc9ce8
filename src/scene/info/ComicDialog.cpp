#include "scene/info/ComicDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void ComicDialog::show(int32_t, const Ptr<ComicDef>&, const Ptr<ComicDef>&,
                       Later<void()> callback) {
  notBuiltYet("ComicDialog");
  callback();
}

}  // namespace yolkmote
