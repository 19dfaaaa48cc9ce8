#pragma once

#include "ui/menu/AbilityTimeUI.h"
#include "ui/menu/CounterUI.h"

namespace yolkmote {

/// Level, premium currency, money, and the time of an ability.
class UpperPart : public UIBase {
 public:
  explicit UpperPart(Ptr<quorral::Sprite> display);

  void init();    ///< the counters as the player's record is
  void update();  ///< whether money is for sale
  void showLevel(int32_t rank);
  void setEnabled(CounterUI& counter, bool enabled);  ///< grey when not
  void setOpensShops(bool opens);                     ///< both counters, whose look stays
  void advanceTime(double seconds);

  CounterUI metal, money;
  AbilityTimeUI ability;

 private:
  void updateTouchable();
};

}  // namespace yolkmote
