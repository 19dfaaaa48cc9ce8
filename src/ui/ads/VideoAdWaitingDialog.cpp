#include "ui/ads/VideoAdWaitingDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void VideoAdWaitingDialog::show() {
  notBuiltYet("VideoAdWaitingDialog");
}

}  // namespace yolkmote
