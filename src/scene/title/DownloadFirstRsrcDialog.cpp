#include "scene/title/DownloadFirstRsrcDialog.h"

#include "util/Logger.h"

namespace yolkmote {

void DownloadFirstRsrcDialog::show(bool, Later<void()> callback) {
  Logger::info("missing: DownloadFirstRsrcDialog");
  callback();
}

}  // namespace yolkmote
