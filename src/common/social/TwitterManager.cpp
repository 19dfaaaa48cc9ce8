#include "common/social/TwitterManager.h"

#include "util/NotBuiltYet.h"

#include "data/DataStorage.h"

namespace yolkmote {

bool TwitterManager::isLinked() {
  return DataStorage::getAccessToken().has_value();
}

void TwitterManager::load(SnsFriendCallback, bool, SnsResultCallback) {
  notBuiltYet("TwitterManager::load");
}

void TwitterManager::unlink(SnsResultCallback) {
  notBuiltYet("TwitterManager::unlink");
}

void TwitterManager::loadMyProfileImage() {
  notBuiltYet("TwitterManager");
}

}  // namespace yolkmote
