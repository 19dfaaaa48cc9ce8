#pragma once

#include <cstdint>
#include <vector>

namespace yolkmote {

/// How a kind of hidden creature moves, over both pages of the home.
struct HidingWay {
  struct Pose {
    double time = 0;  ///< seconds into the cycle
    double x = 0, y = 0, rotation = 0;
  };

  /// Every kind but 1 to 6 walks through once.
  static HidingWay of(int32_t kind);
  double duration() const { return poses.back().time; }
  Pose at(double time) const;

  std::vector<Pose> poses;
  bool easesIn = false, repeats = true;
  bool byItsCentre = false;  ///< and not by its upper left corner
};

}  // namespace yolkmote
