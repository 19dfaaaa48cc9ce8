#pragma once

#include "ui/kit/GoTo.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// A notice whose layout says what is missing, with the way to the shop.
class ShopNotice : public ModalScene {
 protected:
  explicit ShopNotice(std::string layout) : ModalScene({.layout = std::move(layout)}) {}

 private:
  void layoutBuilt(const BuildResult&) override {
    onTap("shopButton", [] { goTo(STATE_SHOP); });
    backOnTap("btn_back");
  }
};

}  // namespace yolkmote
