#pragma once

#include "scene/home/ui/HomePart.h"

namespace yolkmote {

/// The television: each film that is watched earns the next reward of the day's list.
class MovieButton : public HomePart {
 public:
  explicit MovieButton(HomeScene& home);
  /// The balloon with the rewards that are left.
  void update();

 private:
  void triggered();
  void offer();
  void claim();
};

}  // namespace yolkmote
