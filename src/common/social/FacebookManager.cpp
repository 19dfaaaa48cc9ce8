#include "common/social/FacebookManager.h"

#include "util/NotBuiltYet.h"

#include "data/UserDataWrapper.h"
#include "data/compati/UserData.h"

namespace yolkmote {

bool FacebookManager::isLinked() {
  return !UserDataWrapper::data()->snsFacebookUid.empty();
}

void FacebookManager::load(SnsFriendCallback, bool, SnsResultCallback) {
  notBuiltYet("FacebookManager::load");
}

void FacebookManager::unlink(SnsResultCallback) {
  notBuiltYet("FacebookManager::unlink");
}

void FacebookManager::loadProfileImage(const std::string&) {
  notBuiltYet("FacebookManager");
}

}  // namespace yolkmote
