#include "scene/profile/CommentSelectDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void CommentSelectDialog::show(Later<void(int32_t)>, bool) {
  notBuiltYet("CommentSelectDialog");
}

}  // namespace yolkmote
