#include "scene/friend/sns/SnsLinkBonusGuideDialog.h"

#include "data/GameSetting.h"

namespace yolkmote {

void SnsLinkBonusGuideDialog::layoutBuilt(const BuildResult&) {
  setText("message",
          uiText("sns.link.guide.desc", int32_t{GameSetting::getRule().snsLinkBonusNum}));
  turn("light");
  closeOnTap("btnClose");
}

}  // namespace yolkmote
