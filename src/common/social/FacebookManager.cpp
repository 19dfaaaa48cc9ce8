#include "common/social/FacebookManager.h"

namespace yolkmote {

void FacebookManager::loadProfileImage(const std::string&) {}

}  // namespace yolkmote
