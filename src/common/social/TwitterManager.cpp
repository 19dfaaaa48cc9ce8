#include "common/social/TwitterManager.h"

namespace yolkmote {

void TwitterManager::loadMyProfileImage() {}

}  // namespace yolkmote
