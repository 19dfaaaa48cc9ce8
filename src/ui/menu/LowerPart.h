#pragma once

#include "ui/menu/AbilityTimeUI.h"

namespace yolkmote {

/// The way back, the way home, and the time of an ability.
class LowerPart : public UIBase {
 public:
  explicit LowerPart(Ptr<quorral::Sprite> display);

  void showButtons(bool back, bool room);

  Later<void()> backButtonCallback, roomButtonCallback;
  AbilityTimeUI ability;
};

}  // namespace yolkmote
