/*
 * Builds filled shapes as child meshes, one for each shape drawn. Rectangles, circles and ellipses
 * are turned into corner lists and end in drawPolygon, which has triangulate cut the outline into
 * triangles and gives each corner the current fill. The fill is read at that moment, so beginFill
 * has to come before the shapes it colours and leaves earlier ones as they are.
 */
#include "platform/quorral/display/Canvas.h"

#include <numbers>

#include "platform/quorral/display/Mesh.h"

namespace quorral {

namespace {

/// Twice the area of a triangle, negative when it turns the other way.
double turn(const Point& a, const Point& b, const Point& c) {
  return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
}

// Gives twice the area, as only the sign is needed: positive when the corners turn to the right on
// a screen whose y points down.
double signedArea(const Polygon& polygon) {
  double area = 0;
  for (size_t i = 0; i < polygon.size(); ++i) {
    const Point &a = polygon[i], &b = polygon[(i + 1) % polygon.size()];
    area += a.x * b.y - b.x * a.y;
  }
  return area;
}

/// What is left of a polygon while its ears are cut off, turning to the right on the screen.
class Ears {
 public:
  // Keeps a reference only, so the polygon must outlive this object. Corners are reversed where
  // needed, so that a positive turn marks an outward corner for either winding.
  explicit Ears(const Polygon& polygon) : polygon_(polygon) {
    for (size_t i = 0; i < polygon.size(); ++i) corners_.push_back(static_cast<uint16_t>(i));
    if (signedArea(polygon) < 0) std::reverse(corners_.begin(), corners_.end());
  }

  // A rectangle with corners 0 to 3 gives 3, 0, 1 and then 3, 1, 2. The count of unfit corners
  // starts again after each cut; once a full round finds no ear, as can happen when edges cross,
  // the triangles found so far are returned.
  std::vector<uint16_t> cutAll() {
    std::vector<uint16_t> triangles;
    size_t unfit = 0;
    for (size_t i = 0; corners_.size() > 2 && unfit < corners_.size();) {
      i %= corners_.size();
      const uint16_t before = corner(i + corners_.size() - 1), here = corner(i),
                     after = corner(i + 1);
      const double size = turn(polygon_[before], polygon_[here], polygon_[after]);
      if (size < 0 || (size > 0 && holdsACorner(before, here, after))) {
        ++unfit;
        ++i;
        continue;
      }
      // A corner on a straight line, or a repeated one, has size 0 and goes without a triangle.
      if (size > 0) triangles.insert(triangles.end(), {before, here, after});
      corners_.erase(corners_.begin() + static_cast<ptrdiff_t>(i));
      unfit = 0;
    }
    return triangles;
  }

 private:
  uint16_t corner(size_t i) const { return corners_[i % corners_.size()]; }

  bool holdsACorner(uint16_t a, uint16_t b, uint16_t c) const {
    const Point &pa = polygon_[a], &pb = polygon_[b], &pc = polygon_[c];
    return std::any_of(corners_.begin(), corners_.end(), [&](uint16_t other) {
      const Point& p = polygon_[other];
      const auto is = [&](const Point& q) { return p.x == q.x && p.y == q.y; };
      // Compared by position and not by index, so a second corner at the same place doesn't block
      // the ear.
      if (is(pa) || is(pb) || is(pc)) return false;
      return turn(pa, pb, p) >= 0 && turn(pb, pc, p) >= 0 && turn(pc, pa, p) >= 0;
    });
  }

  const Polygon& polygon_;
  std::vector<uint16_t> corners_;
};

}  // namespace

std::vector<uint16_t> triangulate(const Polygon& polygon) {
  // Indices have 16 bits, so 65536 corners, numbered up to 65535, are the most that fit.
  if (polygon.size() < 3 || polygon.size() > 0x10000) return {};
  return Ears(polygon).cutAll();
}

const runtime::ClassInfo& Canvas::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<Canvas>("quorral.display.Canvas", DisplayObjectContainer::classInfo());
  return info;
}

void Canvas::beginFill(uint32_t color, double alpha) {
  fillColor_ = color;
  fillAlpha_ = alpha;
}

void Canvas::drawPolygon(const Polygon& polygon) {
  MeshData data;
  data.indices = triangulate(polygon);
  const uint32_t color = vertexColor(fillColor_, fillAlpha_);
  for (const Point& corner : polygon) {
    data.vertices.push_back(
        {.x = static_cast<float>(corner.x), .y = static_cast<float>(corner.y), .color = color});
  }
  const auto mesh = addChild(std::make_shared<Mesh>());
  mesh->setData(std::move(data));
}

void Canvas::drawRectangle(double x, double y, double width, double height) {
  drawPolygon({{x, y}, {x + width, y}, {x + width, y + height}, {x, y + height}});
}

// Takes the centre, whereas drawEllipse takes the corner of the surrounding box.
void Canvas::drawCircle(double x, double y, double radius) {
  drawEllipse(x - radius, y - radius, 2 * radius, 2 * radius);
}

void Canvas::drawEllipse(double x, double y, double width, double height) {
  const double radiusX = width / 2, radiusY = height / 2;
  // Enough corners for the edge to stray by less than a tenth of a point.
  const double radius = std::max({std::abs(radiusX), std::abs(radiusY), 1.0});
  // With n corners an edge strays by radius * (1 - cos(pi / n)), solved here for n: a radius of
  // 100 gives 70. The lower bound of 1 on the radius keeps acos within its range, and the cap of
  // 360 lets very large shapes stray further.
  const int32_t corners =
      std::clamp(static_cast<int32_t>(std::numbers::pi / std::acos(1 - 0.1 / radius)), 12, 360);
  Polygon polygon;
  for (int32_t i = 0; i < corners; ++i) {
    const double angle = 2 * std::numbers::pi * i / corners;
    polygon.push_back(
        {x + radiusX + std::cos(angle) * radiusX, y + radiusY + std::sin(angle) * radiusY});
  }
  drawPolygon(polygon);
}

void Canvas::clear() {
  removeChildren(0, -1, true);
}

}  // namespace quorral
