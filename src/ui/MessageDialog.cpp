#include "ui/MessageDialog.h"

#include "engine/Logger.h"

namespace yolkmote {

void MessageDialog::show(int32_t type, const std::string& message, runtime::Later<void(int32_t)>,
                         const std::string&, int32_t, const std::string&) {
  Logger::debug("missing: message {} {}", type, message);
}
void MessageDialog::createSingleton() {}
void MessageDialog::clearSingleton() {}
void MessageDialog::removeAllStackedDialog() {}
void MessageDialog::hide(int32_t) {}
bool MessageDialog::isShow() {
  return false;
}

}  // namespace yolkmote
