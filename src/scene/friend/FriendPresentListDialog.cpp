#include "scene/friend/FriendPresentListDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void FriendPresentListDialog::show(int32_t, bool) {
  notBuiltYet("FriendPresentListDialog");
}

}  // namespace yolkmote
