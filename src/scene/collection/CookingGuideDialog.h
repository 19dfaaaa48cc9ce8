#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Asks whether to go and cook a creature.
class CookingGuideDialog : public ModalScene {
 public:
  /// `callback` runs only when the player wants to; the dialog stays for the switch to take it.
  static void show(Later<void()> callback) { push<CookingGuideDialog>(std::move(callback)); }

  explicit CookingGuideDialog(Later<void()> goCooking)
      : ModalScene({.layout = "CookingGuideDialog"}), goCooking_(std::move(goCooking)) {}

 private:
  void layoutBuilt(const BuildResult&) override {
    onTap("cookingButton", [this] { goCooking_(); });
    backOnTap("btn_back");
  }

  const Later<void()> goCooking_;
};

}  // namespace yolkmote
