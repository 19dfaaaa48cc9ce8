#include "scene/friend/FriendDetailDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void FriendDetailDialog::show(const Params&, int32_t) {
  notBuiltYet("FriendDetailDialog");
}

}  // namespace yolkmote
