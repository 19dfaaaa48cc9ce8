#include "scene/title/DownloadFirstRsrcDialog.h"

#include "engine/Logger.h"

namespace yolkmote {

void DownloadFirstRsrcDialog::show(bool, Later<void()> callback) {
  Logger::info("missing: DownloadFirstRsrcDialog");
  callback();
}

}  // namespace yolkmote
