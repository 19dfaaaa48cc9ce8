#pragma once

#include "platform/quorral/animation/Juggler.h"
#include "platform/quorral/display/DisplayObject.h"
#include "platform/skeleton/AnimationState.h"
#include "platform/skeleton/SkeletonMesh.h"

namespace skeleton {

/// A skeleton in the display tree, at its own origin. On a clock it plays what its state is told.
/// The textures of the atlas pages must be quorral::Textures; others are not drawn.
class SkeletonAnimation : public quorral::DisplayObject, public quorral::Animatable {
 public:
  SkeletonAnimation(Ptr<const SkeletonData> data, Ptr<AnimationStateData> mixes);

  void dispose() override;

  Skeleton& skeleton() { return skeleton_; }
  const Skeleton& skeleton() const { return skeleton_; }
  AnimationState& state() { return state_; }

  void advanceTime(double seconds) override;
  /// Brings the state as it is now onto the skeleton.
  void pose();
  /// Poses the state's manual animation at once; it stays over what the tracks play.
  void setManualTime(double seconds);

  quorral::Rectangle getBounds(const DisplayObject* targetSpace) const override;
  void render(quorral::Painter& painter) override;

 private:
  Skeleton skeleton_;
  AnimationState state_;
  SkeletonMesh mesh_;
};

}  // namespace skeleton
