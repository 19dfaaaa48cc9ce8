#pragma once

#include "platform/runtime/ClassInfo.h"

namespace quorral {

using runtime::Ptr;
using runtime::Value;
using runtime::Weak;

struct Point {
  double x = 0, y = 0;
};

struct Rectangle {
  double x = 0, y = 0, width = 0, height = 0;

  double left() const { return x; }
  double top() const { return y; }
  double right() const { return x + width; }
  double bottom() const { return y + height; }
  bool isEmpty() const { return !(width > 0 && height > 0); }
  bool contains(double px, double py) const {
    return px >= x && px < right() && py >= y && py < bottom();
  }
  bool contains(const Point& point) const { return contains(point.x, point.y); }
  bool intersects(const Rectangle& other) const { return !intersection(other).isEmpty(); }
  /// Empty when the two have no area in common.
  Rectangle intersection(const Rectangle& other) const;
  friend bool operator==(const Rectangle&, const Rectangle&) = default;
};

/// (x, y) becomes (a x + c y + tx, b x + d y + ty).
struct Matrix {
  double a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

  Point transform(double x, double y) const { return {a * x + c * y + tx, b * x + d * y + ty}; }
  Point transform(const Point& point) const { return transform(point.x, point.y); }
  /// The bounds of the transformed corners.
  Rectangle transform(const Rectangle& rectangle) const;
  /// This one first, then `n`.
  Matrix then(const Matrix& n) const {
    return {n.a * a + n.c * b, n.b * a + n.d * b,          n.a * c + n.c * d,
            n.b * c + n.d * d, n.a * tx + n.c * ty + n.tx, n.b * tx + n.d * ty + n.ty};
  }
  /// The identity when the matrix can't be inverted.
  Matrix inverted() const;
  Matrix& translate(double x, double y);
  Matrix& scale(double x, double y);
  friend bool operator==(const Matrix&, const Matrix&) = default;
};

/// A rectangle as layouts name it ("lumex.geom.Rectangle"); properties take it as a Rectangle.
class RectangleObject : public runtime::Object, public Rectangle {
 public:
  RectangleObject() = default;
  RectangleObject(double x, double y, double width, double height)
      : Rectangle{x, y, width, height} {}
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }
};

}  // namespace quorral

template <>
struct runtime::Convert<quorral::Rectangle> {
  static Value to(const quorral::Rectangle& r) {
    return std::make_shared<quorral::RectangleObject>(r.x, r.y, r.width, r.height);
  }
  static quorral::Rectangle from(const Value& value) {
    return *value.as<quorral::RectangleObject>();
  }
};
