#include "common/TwitterManager.h"

namespace yolkmote {

void TwitterManager::loadMyProfileImage() {}

}  // namespace yolkmote
