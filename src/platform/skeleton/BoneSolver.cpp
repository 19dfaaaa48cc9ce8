/*
 * Computes the world frames of a skeleton's bones by working through the steps of the rig in
 * order. A bone step builds a frame from the pose and the parent's frame; a constraint step then
 * changes frames that exist already. Transform and path constraints write to the frames directly
 * and mark them stale, whereas IK works on poses, which it recovers from stale frames on demand.
 * Each step reads parents and targets as they stand at that moment, so the order of the steps
 * decides the result.
 */
#include "platform/skeleton/BoneSolver.h"

namespace skeleton {

namespace {

constexpr float HALF_TURN = 180 * RADIANS;

/// Brings an angle in radians between -π and π.
float wrapped(float radians) {
  // Picks the shorter way round, so that a partial mix does not take the long one: 3π/2 becomes
  // -π/2.
  return std::remainder(radians, 2 * HALF_TURN);
}

/// Changes the length of an axis toward another one.
void scaleAxis(float& x, float& y, float length, float mix) {
  const float own = std::hypot(x, y);
  if (own < 1e-5f) return;
  // An axis of length 2 with a wanted length of 4 and a mix of 0.5 gets the factor 1.5 and ends at
  // 3.
  const float factor = (own + (length - own) * mix) / own;
  x *= factor;
  y *= factor;
}

/// The cosine of the angle at which an arm of the half axes `a` and `b`, set `joint` away on the
/// first axis, has its tip nearest to the wanted distance (given as its square).
float stretchedBend(float joint, float a, float b, float distance) {
  // The tip lies at (joint + a·c, b·s) with c² + s² = 1, so its squared distance is square·c² +
  // linear·c + rest. For joint 3, a 2, b 1 and a squared distance of 16 this is 3c² + 12c + 10,
  // and the root inside the range is c ≈ 0.449.
  const float square = a * a - b * b, linear = 2 * joint * a, rest = joint * joint + b * b;
  const auto miss = [&](float c) { return std::abs((square * c + linear) * c + rest - distance); };
  // The ends of the range are the fallback when the distance is out of reach; the apex and the
  // roots count only if they lie between -1 and 1.
  float best = miss(1) <= miss(-1) ? 1.0f : -1.0f;
  const auto consider = [&](float c) {
    if (std::abs(c) <= 1 && miss(c) < miss(best)) best = c;
  };
  // The division needs half axes of different size, which is why reach comes here only for an
  // uneven stretch.
  const float apex = -linear / (2 * square);
  const float root = apex * apex - (rest - distance) / square;
  consider(apex);
  if (root >= 0) {
    consider(apex - std::sqrt(root));
    consider(apex + std::sqrt(root));
  }
  return best;
}

}  // namespace

void BoneSolver::run() {
  // Clears what constraints left in the applied poses during the last run. The frames keep their
  // old values until a step places them.
  for (size_t i = 0; i < bones_.size(); ++i) {
    bones_[i].applied_ = skeleton_.pose_.bones[i];
    bones_[i].stale_ = false;
  }
  for (const Rig::Step& step : rig_.steps) {
    switch (step.kind) {
      case Rig::Step::bone:
        // Under a bone that a constraint moved, this starts again from the pose.
        place(step.index, skeleton_.pose_.bones[step.index]);
        break;
      case Rig::Step::ik:
        applyIk(step.index);
        break;
      case Rig::Step::transform:
        applyTransform(step.index);
        break;
      case Rig::Step::path:
        applyPath(step.index);
        break;
    }
  }
}

const BoneFrame& BoneSolver::parentFrame(int32_t bone) const {
  static const BoneFrame WORLD;
  const int32_t parent = rig_.bones[bone].parent;
  return parent < 0 ? WORLD : bones_[parent].frame_;
}

const BonePose& BoneSolver::appliedPose(int32_t bone) {
  Bone& moved = bones_[bone];
  // The pose is recovered against the parent's present frame, so this has to happen before the
  // parent is moved.
  if (moved.stale_) {
    moved.applied_ = poseOf(parentFrame(bone), moved.frame_, rig_.bones[bone].inherit);
    moved.stale_ = false;
  }
  return moved.applied_;
}

void BoneSolver::place(int32_t bone, const BonePose& pose) {
  bones_[bone].applied_ = pose;
  bones_[bone].stale_ = false;
  // Children are not updated here; they follow only when they are placed themselves.
  bones_[bone].frame_ = frameOf(parentFrame(bone), pose, rig_.bones[bone].inherit);
}

void BoneSolver::applyIk(int32_t index) {
  const IkConstraintData& data = rig_.iks[index];
  const IkPose& pose = skeleton_.pose_.iks[index];
  if (pose.mix == 0) return;
  const BoneFrame& target = bones_[data.target].frame_;
  if (data.bones.size() == 1) {
    aim(data.bones[0], {target.x, target.y}, pose.mix);
  } else if (data.bones.size() == 2 && rig_.bones[data.bones[1]].parent == data.bones[0]) {
    reach(data.bones[0], data.bones[1], {target.x, target.y}, pose.bend, pose.mix);
  }
}

void BoneSolver::aim(int32_t bone, Point target, float mix) {
  BonePose pose = appliedPose(bone);
  float x = target.x - bones_[bone].frame_.x, y = target.y - bones_[bone].frame_.y;
  // The rotation is measured in the inherited axes, so the direction must be too. If these have
  // collapsed, the bone stays as it is.
  if (!inheritedAxes(parentFrame(bone), rig_.bones[bone].inherit).toLocal(x, y)) return;
  // With the target at 90 degrees, rotation 30 and shearX 10, the turn is 50; half a mix gives
  // rotation 55.
  float turn = std::atan2(y, x) / RADIANS - pose.shearX - pose.rotation;
  // A negative scaleX makes the x axis point backward, hence the half turn.
  if (pose.scaleX < 0) turn += 180;
  pose.rotation += turned(turn) * mix;
  place(bone, pose);
}

void BoneSolver::reach(int32_t parent, int32_t child, Point target, int32_t bend, float mix) {
  // Both poses are copied before either bone is placed, as placing overwrites them and the child's
  // may depend on the parent's old frame.
  BonePose upper = appliedPose(parent), lower = appliedPose(child);
  const float length = rig_.bones[child].length * lower.scaleX;
  // The solution below divides by these three. Without them only the upper bone is aimed, and the
  // child is placed again to follow it.
  if (length == 0 || upper.scaleX == 0 || upper.scaleY == 0) {
    aim(parent, target, mix);
    place(child, lower);
    return;
  }
  float x = target.x - bones_[parent].frame_.x, y = target.y - bones_[parent].frame_.y;
  if (!inheritedAxes(parentFrame(parent), rig_.bones[parent].inherit).toLocal(x, y)) return;
  const float distance = x * x + y * y;

  // All of this before the upper bone's turn: the joint, the lower bone from there, the tip.
  const float sx = upper.scaleX, sy = upper.scaleY;
  const bool even = std::abs(std::abs(sx) - std::abs(sy)) < 1e-4f;
  // Under an uneven stretch the tip runs on an ellipse; the joint then has to lie on its axis.
  if (!even) lower.y = 0;
  const float jointX = sx * lower.x, jointY = sy * lower.y;
  const float joint = std::hypot(jointX, jointY);
  float armX, armY;
  if (even) {
    const float arm = std::abs(sx * length);
    // Law of cosines: with the joint at 3, an arm of 4 and a squared distance of 25 the cosine is
    // 0, a bend of 90 degrees. The clamp below straightens the arm for a target too far away and
    // folds it for one too near.
    const float cosine =
        joint == 0 ? 1 : (distance - joint * joint - arm * arm) / (2 * joint * arm);
    const float angle = std::atan2(jointY, jointX) +
                        std::acos(std::clamp(cosine, -1.0f, 1.0f)) * static_cast<float>(bend);
    armX = std::cos(angle) * arm;
    armY = std::sin(angle) * arm;
  } else {
    const float cosine = stretchedBend(jointX, sx * length, sy * length, distance);
    armX = sx * length * cosine;
    // The root loses the side of the bend, so the sign comes from `bend`, reversed when the joint
    // lies on the negative side.
    armY = std::copysign(sy * length * std::sqrt(1 - cosine * cosine),
                         jointX * static_cast<float>(bend));
  }

  // Turning the tip's direction onto the target's gives the new rotation. With the tip at (3, 4)
  // and the target at (0, 5) that is about 36.9 degrees.
  const float upperTurn =
      (std::atan2(y, x) - std::atan2(jointY + armY, jointX + armX)) / RADIANS - upper.rotation;
  // Dividing by the upper scale and the length brings the arm back into the upper bone's own axes,
  // where the lower rotation is measured.
  const float lowerTurn =
      std::atan2(armY / sy / length, armX / sx / length) / RADIANS - lower.shearX - lower.rotation;
  upper.rotation += turned(upperTurn) * mix;
  // The solution assumes upper axes at right angles, so their shear has to go.
  upper.shearX = upper.shearY = 0;
  lower.rotation += turned(lowerTurn) * mix;
  // The parent goes first, because the child's frame is built on it.
  place(parent, upper);
  place(child, lower);
}

void BoneSolver::applyTransform(int32_t index) {
  const TransformConstraintData& data = rig_.transforms[index];
  const TransformPose& mix = skeleton_.pose_.transforms[index];
  // A copy, so that the target's values hold still while the loop writes to frames.
  const BoneFrame target = bones_[data.target].frame_;
  // Offsets are in degrees; under a mirrored target they turn the other way.
  const float side = target.determinant() < 0 ? -RADIANS : RADIANS;
  const float targetX = std::atan2(target.c, target.a), targetY = std::atan2(target.d, target.b);

  for (const int32_t bone : data.bones) {
    BoneFrame& frame = bones_[bone].frame_;
    if (mix.rotateMix != 0) {
      const float turn = targetX - std::atan2(frame.c, frame.a) + data.offset.rotation * side;
      frame.rotate(wrapped(turn) * mix.rotateMix);
    }
    if (mix.translateMix != 0) {
      frame.x += (target.toWorldX(data.offset.x, data.offset.y) - frame.x) * mix.translateMix;
      frame.y += (target.toWorldY(data.offset.x, data.offset.y) - frame.y) * mix.translateMix;
    }
    if (mix.scaleMix != 0) {
      // The offset adds to the length: target 2, offset 0.5 and own length 1.5 give 2 at half a
      // mix.
      scaleAxis(frame.a, frame.c, std::hypot(target.a, target.c) + data.offset.scaleX,
                mix.scaleMix);
      scaleAxis(frame.b, frame.d, std::hypot(target.b, target.d) + data.offset.scaleY,
                mix.scaleMix);
    }
    if (mix.shearMix != 0) {
      // Read after the turn and the scaling above. Only the y axis moves, until its angle to the x
      // axis matches the target's, and it keeps its length.
      const float own = std::atan2(frame.d, frame.b);
      const float between = own - std::atan2(frame.c, frame.a);
      const float turn = targetY - targetX - between + data.offset.shearY * side;
      const float angle = own + wrapped(turn) * mix.shearMix;
      const float length = std::hypot(frame.b, frame.d);
      frame.b = std::cos(angle) * length;
      frame.d = std::sin(angle) * length;
    }
    // The applied pose no longer matches the frame; appliedPose works it out again if IK asks for
    // it.
    bones_[bone].stale_ = true;
  }
}

void BoneSolver::applyPath(int32_t index) {
  const PathConstraintData& data = rig_.paths[index];
  const PathPose& mix = skeleton_.pose_.paths[index];
  const Attachment* path = skeleton_.pose_.slots[data.target].attachment.get();
  // The slot may show nothing or another type at the moment; the cast below relies on this check.
  if (!path || path->type != AttachmentType::path) return;
  if (mix.rotateMix == 0 && mix.translateMix == 0) return;

  PathLine& line = skeleton_.path_;
  skeleton_.worldVertices(data.target, skeleton_.scratch_);
  line.set(static_cast<const PathAttachment&>(*path), skeleton_.scratch_);
  const float side = skeleton_.boneOf(data.target).frame_.determinant() < 0 ? -RADIANS : RADIANS;
  const float spacing =
      mix.spacing * (data.spacingMode == SpacingMode::percent ? line.length() : 1);
  // In percent mode a position of 0.25 on a path of length 200 means a distance of 50.
  float distance = mix.position * (data.positionMode == PositionMode::percent ? line.length() : 1);
  PathLine::Place from = line.at(distance);

  for (const int32_t bone : data.bones) {
    BoneFrame& frame = bones_[bone].frame_;
    const float length = rig_.bones[bone].length * std::hypot(frame.a, frame.c);
    // Only the length mode counts the bone itself: length 30 and spacing 5 step on by 35. A
    // strongly negative spacing stops at 0 rather than walking back.
    const float step =
        data.spacingMode == SpacingMode::length ? std::max(0.0f, length + spacing) : spacing;
    distance += step;
    PathLine::Place to = line.at(distance);
    const float dx = to.x - from.x, dy = to.y - from.y;

    frame.x += (from.x - frame.x) * mix.translateMix;
    frame.y += (from.y - frame.y) * mix.translateMix;
    if (data.rotateMode == RotateMode::chainScale && length > 0) {
      // Divides by the unscaled length: places 60 apart and a bone of 30 ask for an x axis of
      // length 2.
      scaleAxis(frame.a, frame.c, std::hypot(dx, dy) / rig_.bones[bone].length, mix.rotateMix);
    }
    if (mix.rotateMix != 0) {
      // With a step of 0 both places coincide and dx, dy give no direction, so the angle of the
      // curve stands in.
      const float angle = data.rotateMode == RotateMode::tangent ? from.angle
                          : step == 0                            ? to.angle
                                                                 : std::atan2(dy, dx);
      const float turn = angle - std::atan2(frame.c, frame.a) + data.offsetRotation * side;
      frame.rotate(wrapped(turn) * mix.rotateMix);
      if (data.rotateMode == RotateMode::chain && data.offsetRotation == 0) {
        // The next bone hangs on this one's tip, which may miss the path.
        to.x += (frame.a * rig_.bones[bone].length - dx) * mix.rotateMix;
        to.y += (frame.c * rig_.bones[bone].length - dy) * mix.rotateMix;
      }
    }
    bones_[bone].stale_ = true;
    from = to;
  }
}

}  // namespace skeleton
