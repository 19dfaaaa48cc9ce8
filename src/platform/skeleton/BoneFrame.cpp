/*
 * Converts between a bone's pose, given relative to its parent, and its frame in the skeleton.
 * frameOf multiplies the axes taken over from the parent by the bone's own, and poseOf undoes this
 * for a frame that was changed directly. Both must treat each Inherit mode alike, so they share
 * the helpers that choose the parent's axes.
 */
#include "platform/skeleton/BoneFrame.h"

namespace skeleton {

namespace {

constexpr float TINY = 1e-5f;

// With rotation 90, scaleX 2, scaleY 1 and no shear, the x axis becomes (0, 2) and the y axis (-1,
// 0).
BoneFrame localAxes(float rotation, const BonePose& pose) {
  const float x = (rotation + pose.shearX) * RADIANS;
  const float y = (rotation + pose.shearY + 90) * RADIANS;
  return {std::cos(x) * pose.scaleX, std::cos(y) * pose.scaleY, std::sin(x) * pose.scaleX,
          std::sin(y) * pose.scaleY};
}

BoneFrame product(const BoneFrame& p, const BoneFrame& q) {
  return {p.a * q.a + p.b * q.c, p.a * q.b + p.b * q.d, p.c * q.a + p.d * q.c,
          p.c * q.b + p.d * q.d};
}

bool ignoresScale(Inherit inherit) {
  return inherit == Inherit::noScale || inherit == Inherit::noScaleOrReflection;
}

/// Turned like the parent would turn a bone with this rotation, but of length 1 and upright.
BoneFrame unscaledAxes(const BoneFrame& parent, float rotation, Inherit inherit) {
  const float cosine = std::cos(rotation * RADIANS), sine = std::sin(rotation * RADIANS);
  float x = parent.a * cosine + parent.b * sine, y = parent.c * cosine + parent.d * sine;
  const float length = std::hypot(x, y);
  // A direction that has vanished stays near zero instead of being divided by zero.
  if (length > TINY) {
    x /= length;
    y /= length;
  }
  // Only noScale keeps the mirroring of the parent, by flipping the y axis.
  const float side = inherit == Inherit::noScale && parent.determinant() < 0 ? -1.0f : 1.0f;
  return {x, -y * side, y, x * side};
}

}  // namespace

float turned(float degrees) {
  return std::remainder(degrees, 360.0f);
}

bool BoneFrame::toLocal(float& dx, float& dy) const {
  const float area = determinant();
  if (std::abs(area) < 1e-10f) return false;
  // `px` waits in a local because the next line still needs the old dx. On failure both arguments
  // stay untouched.
  const float px = (dx * d - dy * b) / area;
  dy = (dy * a - dx * c) / area;
  dx = px;
  return true;
}

void BoneFrame::rotate(float radians) {
  const float cosine = std::cos(radians), sine = std::sin(radians);
  const BoneFrame before = *this;
  a = cosine * before.a - sine * before.c;
  b = cosine * before.b - sine * before.d;
  c = sine * before.a + cosine * before.c;
  d = sine * before.b + cosine * before.d;
}

BoneFrame inheritedAxes(const BoneFrame& parent, Inherit inherit) {
  if (inherit == Inherit::onlyTranslation) return {};
  if (inherit != Inherit::noRotationOrReflection) return parent;
  // The parent's stretch, along its own axes, without its turn.
  const float length = std::hypot(parent.a, parent.c);
  if (length < TINY) return {0, 0, 0, std::hypot(parent.b, parent.d)};
  const float cosine = parent.a / length, sine = parent.c / length;
  const float across = std::abs(parent.determinant()) / length;
  // A parent turned by 90 with scaleX 2 has the axes (0, 2) and (-1, 0). Here length is 2, across
  // 1 and mixed 0, which gives (1, 0) and (0, 2): the stretch stays vertical, the turn is gone.
  const float mixed = (length - across) * cosine * sine;
  return {length * cosine * cosine + across * sine * sine, mixed, mixed,
          length * sine * sine + across * cosine * cosine};
}

BoneFrame frameOf(const BoneFrame& parent, const BonePose& pose, Inherit inherit) {
  // unscaledAxes already contains the rotation, so localAxes gets 0 there; otherwise the bone
  // would turn twice.
  BoneFrame frame = ignoresScale(inherit)
                        ? product(unscaledAxes(parent, pose.rotation, inherit), localAxes(0, pose))
                        : product(inheritedAxes(parent, inherit), localAxes(pose.rotation, pose));
  frame.x = parent.toWorldX(pose.x, pose.y);
  frame.y = parent.toWorldY(pose.x, pose.y);
  return frame;
}

BonePose poseOf(const BoneFrame& parent, const BoneFrame& frame, Inherit inherit) {
  BonePose pose;
  pose.x = frame.x - parent.x;
  pose.y = frame.y - parent.y;
  parent.toLocal(pose.x, pose.y);

  const BoneFrame axes = inheritedAxes(parent, inherit);
  float ax = frame.a, ay = frame.c, bx = frame.b, by = frame.d;
  axes.toLocal(ax, ay);
  // Skew goes into shearY alone, so the x axis by itself decides the rotation.
  pose.rotation = std::atan2(ay, ax) / RADIANS;
  if (ignoresScale(inherit)) {
    const BoneFrame unscaled = unscaledAxes(parent, pose.rotation, inherit);
    ax = frame.a;
    ay = frame.c;
    unscaled.toLocal(ax, ay);
    unscaled.toLocal(bx, by);
  } else {
    axes.toLocal(bx, by);
  }
  // Mirroring becomes a negative scaleY: under an unturned parent, the axes (1, 0) and (0, -1)
  // give scaleY -1 and shearY 0.
  const float side = ax * by - ay * bx < 0 ? -1.0f : 1.0f;
  pose.scaleX = std::hypot(ax, ay);
  pose.scaleY = std::hypot(bx, by) * side;
  pose.shearY = turned((std::atan2(by * side, bx * side) - std::atan2(ay, ax)) / RADIANS - 90);
  return pose;
}

}  // namespace skeleton
