#include "ui/ads/InterstitialUI.h"

#include "common/ads/HouseAd.h"
#include "common/ads/InterstitialManager.h"
#include "data/compati/TuvServletConstants.h"

namespace yolkmote {

void InterstitialUI::show(Setting setting, Later<void(int32_t)> showReport) {
  push<InterstitialUI>(std::move(setting), std::move(showReport));
}

InterstitialUI::InterstitialUI(Setting setting, Later<void(int32_t)> showReport)
    : ModalScene({.layout = "InterstitialDialogLayout", .menu = std::nullopt}),
      setting_(std::move(setting)),
      showReport_(std::move(showReport)) {}

void InterstitialUI::layoutBuilt(const BuildResult&) {
  backOnTap("closeBtn");
  pictures_ = std::make_shared<InterstitialManager>(
      part<vorel::ImageButton>("sprite.inter"), setting_, [this] { openPage(); }, queue);
  std::exchange(showReport_, {})(setting_->id);
}

/// Only after the pop, which hands the back key to the scene below.
void InterstitialUI::openPage() {
  closeThen(always([setting = setting_] {
    houseAd::press(*setting, TuvServletConstants::GENERAL_TOUCH_IINTERSTITIAL);
  }));
}

void InterstitialUI::dispose() {
  pictures_ = nullptr;
  ModalScene::dispose();
}

}  // namespace yolkmote
