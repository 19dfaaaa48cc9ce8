#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Says that money is short, and leads to its shop.
class LessMoneyDialog : public ModalScene {
 public:
  static void show(int32_t less = 0) { push<LessMoneyDialog>(less); }

  explicit LessMoneyDialog(int32_t less) : ModalScene({.layout = "LessMoneyDialog"}), less_(less) {}

 private:
  void layoutBuilt(const BuildResult&) override;

  const int32_t less_;
};

}  // namespace yolkmote
