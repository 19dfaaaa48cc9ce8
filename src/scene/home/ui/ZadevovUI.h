#pragma once

#include "scene/home/ui/HomePart.h"

namespace yolkmote {

/// The television's picture while there are rewards left. It changes behind a flicker.
class ZadevovUI : public HomePart {
 public:
  static constexpr uint32_t INTERVAL = 20000;

  explicit ZadevovUI(HomeScene& home) : HomePart(home, "zadevovGroup") {}
  void setup();
  void update();
  /// Once a second.
  void advanceTime();

 private:
  void showPicture();

  size_t currentIndex_ = 0;
  uint32_t nextTime_ = 0;
};

}  // namespace yolkmote
