#pragma once

#include "data/compati/RecordClasses.h"
#include "ui/kit/Parts.h"

namespace yolkmote {

class Screen;
class SpriteExtractor;

/// The machines on their ellipse. The nearer one stands, the more of its picture shows, and the
/// less of its silhouette.
class GachaCarousel {
 public:
  static constexpr double SWITCH_INTERVAL = 1;  ///< seconds of a turn

  /// Fills the screen's "gachaSprite" with copies of `machine`, the first in front.
  void setup(Screen& screen, SpriteExtractor& machine, const std::vector<Ptr<GachaDef>>& defs);
  /// The one in front, or on its way there; null without machines.
  Ptr<GachaDef> current() const;
  /// By one place: 1 to the left, -1 to the right.
  void turn(int32_t step);
  void advanceTime(double seconds);

 private:
  class GachaView;

  void place(double turned);

  std::vector<Ptr<GachaView>> views_;
  Ptr<quorral::Sprite> holder_;
  quorral::Rectangle ellipse_;
  int32_t from_ = 0, to_ = 0;  ///< places turned before and after the last turn
  double time_ = SWITCH_INTERVAL;
};

}  // namespace yolkmote
