/*
 * Answers as for a player before the first login, through one shared instance that is made on
 * first use.
 */
#include "data/UserDataWrapper.h"

namespace yolkmote {

bool UserDataWrapper::isInitialized() {
  return false;
}
UserDataWrapper& UserDataWrapper::wrapper() {
  static UserDataWrapper wrapper;
  return wrapper;
}
int32_t UserDataWrapper::getUid() const {
  return -1;
}
bool UserDataWrapper::isCanStartNoticeFlag(int32_t) const {
  return false;
}
void UserDataWrapper::advanceTime(double) {}

}  // namespace yolkmote
