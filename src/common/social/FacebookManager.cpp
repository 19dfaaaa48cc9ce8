#include "common/social/FacebookManager.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void FacebookManager::loadProfileImage(const std::string&) {
  notBuiltYet("FacebookManager");
}

}  // namespace yolkmote
