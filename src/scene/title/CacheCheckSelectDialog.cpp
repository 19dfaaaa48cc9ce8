#include "scene/title/CacheCheckSelectDialog.h"

#include "engine/Logger.h"

namespace yolkmote {

void CacheCheckSelectDialog::show(bool) {
  Logger::info("missing: CacheCheckSelectDialog");
}

}  // namespace yolkmote
