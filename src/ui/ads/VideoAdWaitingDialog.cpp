#include "ui/ads/VideoAdWaitingDialog.h"

#include "data/TimeZoneUtil.h"
#include "data/UserDataWrapper.h"
#include "data/VideoAdPart.h"

namespace yolkmote {

void VideoAdWaitingDialog::layoutBuilt(const BuildResult&) {
  const int32_t hours = 1 + UserDataWrapper::videoAdPart().getRestTimeSecs() / TimeZoneUtil::HOUR;
  setText("desc", uiText("videoAdWaiting.desc", hours));
  backOnTap("btn_back");
}

}  // namespace yolkmote
