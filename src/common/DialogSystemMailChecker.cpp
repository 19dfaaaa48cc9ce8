#include "common/DialogSystemMailChecker.h"

namespace yolkmote {

void DialogSystemMailChecker::onFocusGained() {}

}  // namespace yolkmote
