#include "common/DialogSystemMailChecker.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void DialogSystemMailChecker::checkDialogMail(Later<void()> finishCallback) {
  notBuiltYet("DialogSystemMailChecker");
  finishCallback();
}

void DialogSystemMailChecker::processDialogMail(const Ptr<SystemMailData>&,
                                                Later<void()> callback) {
  notBuiltYet("DialogSystemMailChecker");
  callback();
}

void DialogSystemMailChecker::onFocusGained() {}

}  // namespace yolkmote
