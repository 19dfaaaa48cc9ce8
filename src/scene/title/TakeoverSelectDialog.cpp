#include "scene/title/TakeoverSelectDialog.h"

#include "engine/Logger.h"

namespace yolkmote {

void TakeoverSelectDialog::show(Later<void(Later<void()>)>) {
  Logger::info("missing: TakeoverSelectDialog");
}

}  // namespace yolkmote
