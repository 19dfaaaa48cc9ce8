#include "scene/shop/LessMoneyDialog.h"

#include "ui/menu/ResidentMenuUI_Yolkmote.h"

namespace yolkmote {

void LessMoneyDialog::layoutBuilt(const BuildResult&) {
  setText("title", less_ > 0
                       ? StringUtil::formatFirst(uiText("lessMoney.detail"), withCommas(less_))
                       : uiText("gacha.lessMoney.desc"));
  backOnTap("closeButton");
  onTap("chargeButton",
        [this] { closeThen(always([] { ResidentMenuUI_Yolkmote::showMoneyShop(); })); });
}

}  // namespace yolkmote
