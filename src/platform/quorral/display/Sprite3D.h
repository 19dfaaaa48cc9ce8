#pragma once

#include "platform/quorral/display/DisplayObjectContainer.h"

namespace quorral {

/// A container that turns about three axes, seen in perspective from the middle of the stage.
class Sprite3D : public DisplayObjectContainer {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  double z() const { return z_; }
  void setZ(double z);
  double pivotZ() const { return pivotZ_; }
  void setPivotZ(double z);
  double scaleZ() const { return scaleZ_; }
  void setScaleZ(double scale);
  double rotationX() const { return rotationX_; }
  void setRotationX(double radians);
  double rotationY() const { return rotationY_; }
  void setRotationY(double radians);
  double rotationZ() const { return rotation(); }
  void setRotationZ(double radians) { setRotation(radians); }

  Rectangle getBounds(const DisplayObject* targetSpace) const override;
  Ptr<DisplayObject> hitTest(const Point& local) override;
  void render(Painter& painter) override;

 private:
  double z_ = 0, pivotZ_ = 0, scaleZ_ = 1, rotationX_ = 0, rotationY_ = 0;
};

}  // namespace quorral
