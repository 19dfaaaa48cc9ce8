#include "scene/shop/LessMetalDialog.h"

#include "common/ads/OfferwallAdvertisingManager.h"
#include "ui/kit/Price.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"

namespace yolkmote {

void LessMetalDialog::layoutBuilt(const BuildResult&) {
  if (less_ > 0)
    setText("title", StringUtil::formatFirst(uiText("lessMetal.detail"), withCommas(less_)));
  if (!needOfferwall_ || !Price::hasOfferwall()) pose("", "single");
  backOnTap("closeButton");
  onTap("btnOfferwall", [] { OfferwallAdvertisingManager::showOfferwallAds(); });
  onTap("chargeButton",
        [this] { closeThen(always([] { ResidentMenuUI_Yolkmote::showMetalShop(); })); });
}

}  // namespace yolkmote
