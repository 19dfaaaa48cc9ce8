#include "scene/friend/SnsFriendListDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void SnsFriendListDialog::show(const Ptr<FriendScene_Yolkmote>&, Later<void()> callback) {
  notBuiltYet("SnsFriendListDialog");
  callback();
}

}  // namespace yolkmote
