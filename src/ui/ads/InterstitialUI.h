#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

class InterstitialManager;
struct PromotionInterstitialSettingDef;

/// The house interstitial: a picture that leads to its page, and a close button.
class InterstitialUI : public ModalScene {
 public:
  using Setting = Ptr<PromotionInterstitialSettingDef>;

  /// `showReport` gets the id of the setting once the dialog is built.
  static void show(Setting setting, Later<void(int32_t)> showReport);

  InterstitialUI(Setting setting, Later<void(int32_t)> showReport);
  void dispose() override;

 private:
  void layoutBuilt(const BuildResult&) override;
  void openPage();

  const Setting setting_;
  Later<void(int32_t)> showReport_;
  Ptr<InterstitialManager> pictures_;
};

}  // namespace yolkmote
