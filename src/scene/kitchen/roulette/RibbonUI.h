#pragma once

#include "ui/kit/UIBase.h"

namespace yolkmote {

/// A ribbon of the roulette, through which a line of text flows from right to left.
class RibbonUI : public UIBase {
 public:
  enum Colour { BG_GREEN = 1, BG_BROWN, BG_PINK };

  using UIBase::UIBase;

  /// An empty message hides the ribbon.
  void show(const std::string& message);
  void setColour(Colour colour);
};

}  // namespace yolkmote
