#pragma once

#include "scene/home/ui/Ticker.h"

namespace yolkmote {

/// Shows in turn the icons of the mails that wait in the box; a tap opens the mail that shows.
class InfoIconUI : public Ticker {
 public:
  explicit InfoIconUI(HomeScene& home);
  /// Begins anew if the player's icons have changed.
  void setupAndShow();
  void hideForGood();

 private:
  size_t count() const override { return ids_.size(); }
  Later<void()> fill(const std::string& entry, size_t index) override;

  std::vector<int32_t> ids_;
  int32_t currentIconId_ = 0;
  bool invisible_ = false;
};

}  // namespace yolkmote
