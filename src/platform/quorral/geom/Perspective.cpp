/*
 * Carries points through 3 x 3 matrices, and joins and inverts these, for planes seen aslant.
 */
#include "platform/quorral/geom/Perspective.h"

namespace quorral {

Point Perspective::transform(const Point& point) const {
  double result[3];
  for (int32_t i = 0; i < 3; ++i)
    result[i] = rows[i][0] * point.x + rows[i][1] * point.y + rows[i][2];
  return {result[0] / result[2], result[1] / result[2]};
}

Perspective Perspective::then(const Perspective& next) const {
  Perspective product;
  for (int32_t i = 0; i < 3; ++i) {
    for (int32_t j = 0; j < 3; ++j) {
      product.rows[i][j] = 0;
      // next stands on the left because points are columns: it works on what this matrix has made
      // of them.
      for (int32_t k = 0; k < 3; ++k) product.rows[i][j] += next.rows[i][k] * rows[k][j];
    }
  }
  return product;
}

Perspective Perspective::inverted() const {
  const auto minor = [this](int32_t i, int32_t j) {
    // Indices that wrap round give the minor its sign: (0, 1) takes columns 2 and 0 in that order,
    // which negates the plain minor.
    const int32_t i1 = (i + 1) % 3, i2 = (i + 2) % 3, j1 = (j + 1) % 3, j2 = (j + 2) % 3;
    return rows[i1][j1] * rows[i2][j2] - rows[i1][j2] * rows[i2][j1];
  };
  const double determinant =
      rows[0][0] * minor(0, 0) + rows[0][1] * minor(0, 1) + rows[0][2] * minor(0, 2);
  if (std::abs(determinant) < 1e-12) return {};
  Perspective inverse;
  for (int32_t i = 0; i < 3; ++i) {
    for (int32_t j = 0; j < 3; ++j) inverse.rows[j][i] = minor(i, j) / determinant;
  }
  return inverse;
}

}  // namespace quorral
