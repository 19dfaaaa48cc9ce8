#pragma once

#include <cstdint>
#include <vector>

#include "platform/skeleton/Attachment.h"

namespace skeleton {

struct SlotPose {
  Color color;
  Ptr<const Attachment> attachment;
  std::vector<float> deform;  ///< added to the attachment's points; empty when they stay in place
};

/// Everything that animations change in a skeleton.
struct Pose {
  std::vector<BonePose> bones;
  std::vector<SlotPose> slots;
  std::vector<IkPose> iks;
  std::vector<TransformPose> transforms;
  std::vector<PathPose> paths;
  std::vector<int32_t> drawOrder;  ///< slots from the back to the front

  /// Goes from this pose to the other: 0 stays, 1 arrives. What can't be mixed is the other's.
  void mix(const Pose& other, float ratio);
};

}  // namespace skeleton
