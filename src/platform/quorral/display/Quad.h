#pragma once

#include "platform/quorral/display/Mesh.h"

namespace quorral {

/// A rectangle of one colour.
class Quad : public Mesh {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  Quad() : Quad(32, 32) {}
  Quad(double width, double height) : Quad(width, height, 0xFFFFFF) {}
  Quad(double width, double height, uint32_t color);

  /// The size before scaling.
  virtual void readjustSize(double width, double height);
  double quadWidth() const { return width_; }
  double quadHeight() const { return height_; }

  Rectangle getBounds(const DisplayObject* targetSpace) const override;
  /// An invisible quad still takes touches: it serves as a blocker and a touch area.
  Ptr<DisplayObject> hitTest(const Point& local) override;

 protected:
  virtual void layout();  ///< builds the vertices anew

  double width_, height_;
};

}  // namespace quorral
