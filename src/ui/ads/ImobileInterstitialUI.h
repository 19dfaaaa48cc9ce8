#pragma once

#include "ui/kit/UIBase.h"

namespace yolkmote {

/// The shade and close button behind the interstitial of i-mobile, which has none of its own. It is
/// used again and again, and stays through changes of the scene, as the interstitial does.
class ImobileInterstitialUI : public UIBase {
 public:
  ImobileInterstitialUI(Ptr<quorral::Sprite> layout, std::function<void()> close);
  ~ImobileInterstitialUI() override;

  void show();
  void hide();
  bool isShown() const { return getDisplaySprite()->parent() != nullptr; }

 private:
  const std::function<void()> close_;
};

}  // namespace yolkmote
