#include "ui/ads/ImobileInterstitialUI.h"

#include "engine/Engine.h"

namespace yolkmote {

ImobileInterstitialUI::ImobileInterstitialUI(Ptr<quorral::Sprite> layout,
                                             std::function<void()> close)
    : UIBase(std::move(layout)), close_(std::move(close)) {
  onTap("closeBtn", close_);
}

ImobileInterstitialUI::~ImobileInterstitialUI() {
  hide();
  getDisplaySprite()->dispose();
}

void ImobileInterstitialUI::show() {
  Engine::addPopUp(getDisplaySprite(), true, guard(this, close_));
}

void ImobileInterstitialUI::hide() {
  if (isShown()) Engine::removePopUp(getDisplaySprite(), false);
}

}  // namespace yolkmote
