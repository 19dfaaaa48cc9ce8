#include "common/social/TwitterManager.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void TwitterManager::loadMyProfileImage() {
  notBuiltYet("TwitterManager");
}

}  // namespace yolkmote
