#include "scene/menu/InquiryDialog.h"

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/player/UserDataWrapper.h"
#include "ui/dialogs/WebViewDialog.h"

namespace yolkmote {

void InquiryDialog::layoutBuilt(const BuildResult&) {
  setLongText("scroll", "message", part<quorral::TextField>("message")->text());
  onTap("btn_help", YolkmoteUtil::showHelpPage);
  onTap("btn_inquiry", [] {
    WebViewDialog::show(
        StringUtil::formatFirst(GameSetting::getOtherText("url.contact"), player().getFriendKey()));
  });
  backOnTap("btn_close");
}

}  // namespace yolkmote
