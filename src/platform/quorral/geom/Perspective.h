#pragma once

#include "platform/quorral/geom/Geometry.h"

namespace quorral {

/// How a plane that stands aslant in space is seen: a 3 x 3 matrix, row by row. A point's third
/// coordinate grows with its distance and divides the other two.
struct Perspective {
  double rows[3][3] = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}};

  Perspective() = default;
  Perspective(const Matrix& m) : rows{{m.a, m.c, m.tx}, {m.b, m.d, m.ty}, {0, 0, 1}} {}

  Point transform(const Point& point) const;
  /// This one first, then `next`.
  Perspective then(const Perspective& next) const;
  /// The identity when the plane is seen from its edge.
  Perspective inverted() const;
  bool isFlat() const { return rows[2][0] == 0 && rows[2][1] == 0 && rows[2][2] == 1; }
};

}  // namespace quorral
