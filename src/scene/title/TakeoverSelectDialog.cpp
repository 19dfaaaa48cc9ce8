#include "scene/title/TakeoverSelectDialog.h"

#include "util/Logger.h"

namespace yolkmote {

void TakeoverSelectDialog::show(Later<void(Later<void()>)>) {
  Logger::info("missing: TakeoverSelectDialog");
}

}  // namespace yolkmote
