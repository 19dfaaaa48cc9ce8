#pragma once

#include "scene/kitchen/KitchenUI.h"

namespace yolkmote {

/// The panel over a cooking kitchenware: who is coming, when, and a word of impatience.
class CookingTimeUI : public KitchenUI {
 public:
  using KitchenUI::KitchenUI;

  void setup(int32_t kitchenwareType);
  /// About once a second.
  void advanceTime();

 private:
  void showRest();
  void showNextLabel();

  int32_t kitchenwareType_ = 0, nextLabel_ = 0;
  uint32_t labelShownAt_ = 0;
};

}  // namespace yolkmote
