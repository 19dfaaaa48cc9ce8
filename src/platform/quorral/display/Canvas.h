#pragma once

#include "platform/quorral/display/DisplayObjectContainer.h"
#include "platform/quorral/rendering/MeshData.h"

namespace quorral {

using Polygon = std::vector<Point>;

/// Triangles of a simple polygon in either winding; none for a degenerate one.
std::vector<uint16_t> triangulate(const Polygon& polygon);

/// Plain-coloured shapes.
class Canvas : public DisplayObjectContainer {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  void beginFill(uint32_t color = 0xFFFFFF, double alpha = 1);
  void drawRectangle(double x, double y, double width, double height);
  void drawCircle(double x, double y, double radius);
  void drawEllipse(double x, double y, double width, double height);
  void drawPolygon(const Polygon& polygon);
  void clear();

 private:
  uint32_t fillColor_ = 0xFFFFFF;
  double fillAlpha_ = 1;
};

}  // namespace quorral
