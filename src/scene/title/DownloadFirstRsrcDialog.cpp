#include "scene/title/DownloadFirstRsrcDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void DownloadFirstRsrcDialog::show(bool, Later<void()> callback) {
  notBuiltYet("DownloadFirstRsrcDialog");
  callback();
}

}  // namespace yolkmote
