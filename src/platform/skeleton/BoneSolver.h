#pragma once

#include "platform/skeleton/Skeleton.h"

namespace skeleton {

/// Brings the pose of a skeleton into the world, step by step.
class BoneSolver {
 public:
  explicit BoneSolver(Skeleton& skeleton)
      : skeleton_(skeleton), rig_(*skeleton.data().rig), bones_(skeleton.bones_) {}
  void run();

 private:
  struct Point {
    float x, y;
  };

  const BoneFrame& parentFrame(int32_t bone) const;
  /// The pose from which the bone's frame can be made again, also after a constraint moved it.
  const BonePose& appliedPose(int32_t bone);
  void place(int32_t bone, const BonePose& pose);
  void applyIk(int32_t index);
  /// Turns one bone toward a point of the world.
  void aim(int32_t bone, Point target, float mix);
  /// Bends a bone and its child so that the child's tip meets a point of the world.
  void reach(int32_t parent, int32_t child, Point target, int32_t bend, float mix);
  void applyTransform(int32_t index);
  void applyPath(int32_t index);

  Skeleton& skeleton_;
  const Rig& rig_;
  std::vector<Bone>& bones_;
};

}  // namespace skeleton
