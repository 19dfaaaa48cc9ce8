/*
 * Turns and shifts a container in depth and shows it in perspective. view() builds the mapping,
 * and bounds, touches and drawing all use it, so what is seen and what is touched agree. While the
 * object is flat, all three take the plain container's path instead. The children themselves stay
 * in two dimensions, on the plane of this object.
 */
#include "platform/quorral/display/Sprite3D.h"

#include "platform/quorral/core/Display.h"

namespace quorral {

const runtime::ClassInfo& Sprite3D::classInfo() {
  using S = Sprite3D;
  static const runtime::ClassInfo info =
      runtime::Describe<S>("quorral.display.Sprite3D", DisplayObjectContainer::classInfo())
          .property("z", &S::z, &S::setZ)
          .property("pivotZ", &S::pivotZ, &S::setPivotZ)
          .property("scaleZ", &S::scaleZ, &S::setScaleZ)
          .property("rotationX", &S::rotationX, &S::setRotationX)
          .property("rotationY", &S::rotationY, &S::setRotationY)
          .property("rotationZ", &S::rotationZ, &S::setRotationZ);
  return info;
}

void Sprite3D::change(double& field, double value) {
  // NaN is dropped here, and an equal value asks for no redraw.
  if (field == value || std::isnan(value)) return;
  field = value;
  setRequiresRedraw();
}

bool Sprite3D::isFlat() const {
  // The pivot is taken off before z is added, so the plane lies at depth 0 when z equals the
  // scaled pivot. A turn about Z stays within the plane and does not count.
  return rotationX_ == 0 && rotationY_ == 0 && z_ == pivotZ_ * scaleZ_;
}

Perspective Sprite3D::view() const {
  // The eye stands before the middle of the stage and sees it under an angle of one radian.
  const Stage& stage = Display::current().stage();
  const Matrix toStage = parent() ? parent()->getTransformationMatrix(nullptr) : Matrix();
  const Point middle =
      toStage.inverted().transform(stage.stageWidth() / 2, stage.stageHeight() / 2);
  const double size = std::sqrt(std::abs(toStage.a * toStage.d - toStage.b * toStage.c));
  // The distance is in the parent's units: for a stage 1024 wide it is about 937, and half of that
  // when the parent is drawn at twice the size. A parent of zero size is taken as 1 to avoid
  // dividing by zero.
  const double distance = stage.stageWidth() / (2 * std::tan(0.5)) / (size > 0 ? size : 1);

  // Each coordinate as its share of x, of y, and a constant: scaled, then turned about X, Y, Z.
  const double sinX = std::sin(rotationX_), cosX = std::cos(rotationX_),
               sinY = std::sin(rotationY_), cosY = std::cos(rotationY_),
               sinZ = std::sin(rotation()), cosZ = std::cos(rotation());
  double seen[3][3];
  const double corner[3] = {0, 0, 1};
  for (int32_t i = 0; i < 3; ++i) {
    const double x = scaleX() * ((i == 0) - pivotX() * corner[i]),
                 y = scaleY() * ((i == 1) - pivotY() * corner[i]),
                 z = -scaleZ_ * pivotZ_ * corner[i];
    const double y1 = y * cosX - z * sinX, z1 = y * sinX + z * cosX;
    const double x2 = x * cosY + z1 * sinY, z2 = z1 * cosY - x * sinY;
    seen[0][i] = x2 * cosZ - y1 * sinZ + this->x() * corner[i];
    seen[1][i] = x2 * sinZ + y1 * cosZ + this->y() * corner[i];
    seen[2][i] = (z2 + z_ * corner[i]) / distance;
  }
  Perspective inParent;
  for (int32_t i = 0; i < 3; ++i) {
    // The third row is the divisor, 1 plus depth over distance, which pulls points towards the
    // middle. With the middle at 512, a point at x = 612 as deep as the eye is far gives (612 +
    // 512) / 2 = 562, half as far from the middle.
    inParent.rows[0][i] = seen[0][i] + middle.x * seen[2][i];
    inParent.rows[1][i] = seen[1][i] + middle.y * seen[2][i];
    inParent.rows[2][i] = seen[2][i] + corner[i];
  }
  // Undoes the object's own flat matrix, so that callers can apply the usual matrices after this
  // one: getBounds does so with the matrix to its target.
  return inParent.then(transformationMatrix().inverted());
}

Rectangle Sprite3D::getBounds(const DisplayObject* targetSpace) const {
  if (isFlat()) return DisplayObjectContainer::getBounds(targetSpace);
  const Rectangle content = DisplayObjectContainer::getBounds(this);
  if (targetSpace == this) return content;
  const Perspective toTarget = view().then(getTransformationMatrix(targetSpace));
  Rectangle around;
  for (int32_t corner = 0; corner < 4; ++corner) {
    const Point seen = toTarget.transform({corner & 1 ? content.right() : content.left(),
                                           corner >> 1 ? content.bottom() : content.top()});
    // Starts from the first corner; an empty rectangle would draw the origin into the bounds.
    if (corner == 0) around = {seen.x, seen.y, 0, 0};
    const double left = std::min(around.x, seen.x), top = std::min(around.y, seen.y);
    around = {left, top, std::max(around.right(), seen.x) - left,
              std::max(around.bottom(), seen.y) - top};
  }
  return around;
}

Ptr<DisplayObject> Sprite3D::hitTest(const Point& local) {
  // The point comes in as if the object were flat; the inverse view finds the place on the tilted
  // plane that is seen there.
  return DisplayObjectContainer::hitTest(isFlat() ? local : view().inverted().transform(local));
}

void Sprite3D::render(Painter& painter) {
  if (isFlat()) return DisplayObjectContainer::render(painter);
  // The earlier perspective is put back after the children, so that it applies again to whatever
  // is drawn next.
  const Perspective before = painter.enterPerspective(view());
  DisplayObjectContainer::render(painter);
  painter.leavePerspective(before);
}

}  // namespace quorral
