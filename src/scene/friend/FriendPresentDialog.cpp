#include "scene/friend/FriendPresentDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void FriendPresentDialog::show(const Ptr<SystemMailData>&, const Ptr<UserProfileData>&,
                               Later<void()> callback) {
  notBuiltYet("FriendPresentDialog");
  callback();
}

}  // namespace yolkmote
