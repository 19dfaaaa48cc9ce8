#pragma once

#include "platform/quorral/display/DisplayObjectContainer.h"
#include "platform/quorral/geom/Perspective.h"

namespace quorral {

/// A container that turns about three axes, seen in perspective from the middle of the stage. One
/// inside another is drawn onto the outer one's plane. Positions inside it are converted as if it
/// lay flat; touches and bounds follow what is seen.
class Sprite3D : public DisplayObjectContainer {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  double z() const { return z_; }  ///< away from the player
  void setZ(double z) { change(z_, z); }
  double pivotZ() const { return pivotZ_; }
  void setPivotZ(double z) { change(pivotZ_, z); }
  double scaleZ() const { return scaleZ_; }
  void setScaleZ(double scale) { change(scaleZ_, scale); }
  double rotationX() const { return rotationX_; }
  void setRotationX(double radians) { change(rotationX_, radians); }
  double rotationY() const { return rotationY_; }
  void setRotationY(double radians) { change(rotationY_, radians); }
  double rotationZ() const { return rotation(); }
  void setRotationZ(double radians) { setRotation(radians); }

  Rectangle getBounds(const DisplayObject* targetSpace) const override;
  Ptr<DisplayObject> hitTest(const Point& local) override;
  void render(Painter& painter) override;

 private:
  void change(double& field, double value);
  bool isFlat() const;
  /// From the content to where it is seen, both in the sprite's own space.
  Perspective view() const;

  double z_ = 0, pivotZ_ = 0, scaleZ_ = 1, rotationX_ = 0, rotationY_ = 0;
};

}  // namespace quorral
