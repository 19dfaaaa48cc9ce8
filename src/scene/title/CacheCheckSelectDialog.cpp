#include "scene/title/CacheCheckSelectDialog.h"

#include "util/Logger.h"

namespace yolkmote {

void CacheCheckSelectDialog::show(bool) {
  Logger::info("missing: CacheCheckSelectDialog");
}

}  // namespace yolkmote
