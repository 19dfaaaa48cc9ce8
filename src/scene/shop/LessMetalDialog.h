#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Says that metal is short, and leads to its shop.
class LessMetalDialog : public ModalScene {
 public:
  static void show(int32_t less = 0, bool needOfferwall = false) {
    push<LessMetalDialog>(less, needOfferwall);
  }

  LessMetalDialog(int32_t less, bool needOfferwall)
      : ModalScene({.layout = "LessMetalDialog"}), less_(less), needOfferwall_(needOfferwall) {}

 private:
  void layoutBuilt(const BuildResult&) override;

  const int32_t less_;
  const bool needOfferwall_;
};

}  // namespace yolkmote
