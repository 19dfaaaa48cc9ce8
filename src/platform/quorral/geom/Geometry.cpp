/*
 * Works out overlaps and bounds of rectangles, inverts and extends matrices, and describes the
 * rectangle class to the runtime under its layout name.
 */
#include "platform/quorral/geom/Geometry.h"

namespace quorral {

Rectangle Rectangle::intersection(const Rectangle& other) const {
  const double l = std::max(left(), other.left()), t = std::max(top(), other.top());
  const double r = std::min(right(), other.right()), b = std::min(bottom(), other.bottom());
  // The strict comparison makes rectangles that only touch count as apart: spans 0 to 10 and 10 to
  // 15 give l = r = 10, so the result is the empty rectangle at the origin.
  return r > l && b > t ? Rectangle{l, t, r - l, b - t} : Rectangle{};
}

Rectangle Matrix::transform(const Rectangle& r) const {
  const Point corners[] = {transform(r.left(), r.top()), transform(r.right(), r.top()),
                           transform(r.left(), r.bottom()), transform(r.right(), r.bottom())};
  // Starts from a corner and not from zero, or the bounds would stretch to the origin.
  double l = corners[0].x, t = corners[0].y, right = l, bottom = t;
  for (const Point& corner : corners) {
    l = std::min(l, corner.x);
    t = std::min(t, corner.y);
    right = std::max(right, corner.x);
    bottom = std::max(bottom, corner.y);
  }
  return {l, t, right - l, bottom - t};
}

Matrix Matrix::inverted() const {
  const double determinant = a * d - b * c;
  if (determinant == 0 || !std::isfinite(determinant)) return {};
  return {d / determinant,
          -b / determinant,
          -c / determinant,
          a / determinant,
          (c * ty - d * tx) / determinant,
          (b * tx - a * ty) / determinant};
}

Matrix& Matrix::translate(double x, double y) {
  // Added after what the matrix does already, so a scale made before doesn't multiply x and y.
  return *this = then({1, 0, 0, 1, x, y});
}
Matrix& Matrix::scale(double x, double y) {
  return *this = then({x, 0, 0, y, 0, 0});
}

const runtime::ClassInfo& RectangleObject::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<RectangleObject>("lumex.geom.Rectangle", runtime::Object().classOf())
          .constructor<double, double, double, double>()
          .property("x", &Rectangle::x)
          .property("y", &Rectangle::y)
          .property("width", &Rectangle::width)
          .property("height", &Rectangle::height);
  return info;
}

}  // namespace quorral
