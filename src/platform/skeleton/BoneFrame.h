#pragma once

#include "platform/skeleton/SkeletonData.h"

namespace skeleton {

inline constexpr float RADIANS = 3.14159265358979f / 180;

/// Brings an angle in degrees between -180 and 180.
float turned(float degrees);

/// The axes and the place of a bone in the skeleton: x axis (a, c), y axis (b, d).
struct BoneFrame {
  float a = 1, b = 0, c = 0, d = 1, x = 0, y = 0;

  float toWorldX(float px, float py) const { return a * px + b * py + x; }
  float toWorldY(float px, float py) const { return c * px + d * py + y; }
  float determinant() const { return a * d - b * c; }
  /// Takes a direction back into the frame; false when an axis has vanished.
  bool toLocal(float& dx, float& dy) const;
  /// Turns the axes in place.
  void rotate(float radians);
};

/// Those axes of the parent in which the bone's own lie; its place always lies in the parent's.
BoneFrame inheritedAxes(const BoneFrame& parent, Inherit inherit);
BoneFrame frameOf(const BoneFrame& parent, const BonePose& pose, Inherit inherit);
/// The pose that gives this frame.
BonePose poseOf(const BoneFrame& parent, const BoneFrame& frame, Inherit inherit);

}  // namespace skeleton
