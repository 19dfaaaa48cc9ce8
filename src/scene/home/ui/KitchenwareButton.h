#pragma once

#include "scene/home/ui/HomePart.h"
#include "scene/kitchen/NavigateParam.h"

namespace yolkmote {

/// The place of one type of kitchenware on the wall: idle, cooking, finished, locked or empty.
class KitchenwareButton : public HomePart {
 public:
  KitchenwareButton(HomeScene& home, int32_t type);

  /// From the player's record.
  void setup();
  /// Once a second.
  void advanceTime();
  void triggered(const std::optional<NavigateParam>& navigateParam = {});

 private:
  enum State { UNSET = -1, IDLE, COOKING, FINISHED };

  void showRestTime();
  void explainLock() const;

  const int32_t type_;
  State state_ = UNSET;
  bool available_ = false;
  int32_t shownId_ = 0, shownRest_ = -1;
};

}  // namespace yolkmote
