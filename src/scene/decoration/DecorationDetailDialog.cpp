#include "scene/decoration/DecorationDetailDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void DecorationDetailDialog::show(int32_t) {
  notBuiltYet("DecorationDetailDialog");
}

}  // namespace yolkmote
