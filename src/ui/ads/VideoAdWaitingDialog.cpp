/*
 * Fills the waiting notice with the hours left, taken from the player's remaining seconds when the
 * layout is built.
 */
#include "ui/ads/VideoAdWaitingDialog.h"

#include "data/TimeZoneUtil.h"
#include "data/player/UserDataWrapper.h"
#include "data/player/VideoAdPart.h"

namespace yolkmote {

void VideoAdWaitingDialog::layoutBuilt(const BuildResult&) {
  // Adding 1 to the truncated quotient means the text never promises too little: half an hour left
  // gives 1, exactly one hour gives 2.
  const int32_t hours = 1 + UserDataWrapper::videoAdPart().getRestTimeSecs() / TimeZoneUtil::HOUR;
  setText("desc", uiText("videoAdWaiting.desc", hours));
  backOnTap("btn_back");
}

}  // namespace yolkmote
