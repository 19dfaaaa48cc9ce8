#pragma once

#include "data/compati/ItemDefs.h"
#include "ui/kit/UIBase.h"

namespace yolkmote {

/// How long the player's abilities still last, one after the other.
class AbilityTimeUI : public UIBase {
 public:
  explicit AbilityTimeUI(Ptr<quorral::Sprite> display);

  /// Whether the menu wants the timer at all; it hides by itself when there is no ability.
  void setVisible(bool visible) override;
  bool isVisible() const override { return wanted_; }
  void look();  ///< every frame; draws once a second

 private:
  void show(const AbilityParam& ability, int32_t restSeconds);

  bool wanted_ = false, existed_ = false;
  int32_t nextIndex_ = 0;
  uint32_t nextUpdateTime_ = 0, nextSwitchTime_ = 0;
};

}  // namespace yolkmote
