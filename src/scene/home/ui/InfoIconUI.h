#pragma once

#include "scene/home/ui/HomePart.h"

namespace yolkmote {

/// Shows in turn the icons of the mails that wait in the box; a tap opens the mail that shows.
class InfoIconUI : public HomePart {
 public:
  static constexpr uint32_t INTERVAL = 5000;

  explicit InfoIconUI(HomeScene& home);
  /// Begins anew if the player's icons have changed.
  void setupAndShow();
  /// Once a second.
  void advanceTime();
  void hideForGood();

 private:
  void next();

  std::vector<int32_t> ids_;
  size_t index_ = 0;
  int32_t currentIconId_ = 0;
  uint32_t nextTime_ = 0;
  bool invisible_ = false;
};

}  // namespace yolkmote
