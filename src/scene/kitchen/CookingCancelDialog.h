#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Asks whether to call a cooking off.
class CookingCancelDialog : public ModalScene {
 public:
  /// YES calls it off.
  static void show(Later<void(int32_t)> callback) { push<CookingCancelDialog>(callback); }

  explicit CookingCancelDialog(Later<void(int32_t)> callback)
      : ModalScene({.layout = "CookingCancelDialog", .menu = std::nullopt}, std::move(callback)) {}

 protected:
  void layoutBuilt(const BuildResult&) override {
    closeOnTap("btn0", YES);
    closeOnTap("btn1", NO);
  }
};

}  // namespace yolkmote
