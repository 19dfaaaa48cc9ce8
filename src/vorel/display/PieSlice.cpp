#include "vorel/display/PieSlice.h"

#include <numbers>

namespace vorel {

quorral::Polygon pieSlice(const quorral::Point& center, double radius, double sides, double from,
                          double to) {
  sides = std::max(sides, 3.0);
  const double reach = radius / std::cos(std::numbers::pi / sides);
  quorral::Polygon polygon = {center};
  const auto add = [&](double turn) {
    const double angle = (turn - 0.25) * 2 * std::numbers::pi;
    polygon.push_back({center.x + reach * std::cos(angle), center.y + reach * std::sin(angle)});
  };
  const double first = std::ceil(from * sides), last = std::floor(to * sides);
  if (first != from * sides) add(from);
  for (double corner = first; corner <= last; ++corner) add(corner / sides);
  if (last != to * sides) add(to);
  return polygon;
}

}  // namespace vorel
