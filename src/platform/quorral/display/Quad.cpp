/*
 * Keeps a rectangle as a width and a height and builds its four vertices from them. Bounds and
 * touches use the size rather than the vertices, so they hold even when a subclass lays out many
 * quads or none. Call layout after changing the size.
 */
#include "platform/quorral/display/Quad.h"

namespace quorral {

const runtime::ClassInfo& Quad::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<Quad>("quorral.display.Quad", Mesh::classInfo())
          .needsArguments()
          .constructor<double, double>()
          .constructor<double, double, uint32_t>();
  return info;
}

Quad::Quad(double width, double height, uint32_t color) : width_(width), height_(height) {
  Quad::layout();
  // Comes after the layout, because it colours the vertices that exist by then.
  Mesh::setColor(color);
}

void Quad::readjustSize(double width, double height) {
  width_ = width;
  height_ = height;
  layout();
  setRequiresRedraw();
}

void Quad::layout() {
  // Resizing keeps the colours and texture coordinates of vertices already there. Bit 0 of the
  // corner means right and bit 1 lower, so corner 2 is at (0, height_).
  data_.vertices.resize(4);
  for (int32_t corner = 0; corner < 4; ++corner) {
    data_.vertices[corner].x = static_cast<float>(corner & 1 ? width_ : 0);
    data_.vertices[corner].y = static_cast<float>(corner >> 1 ? height_ : 0);
  }
  data_.indices.clear();
  appendQuadIndices(data_.indices, 0);
}

Rectangle Quad::getBounds(const DisplayObject* targetSpace) const {
  return getTransformationMatrix(targetSpace).transform({0, 0, width_, height_});
}

Ptr<DisplayObject> Quad::hitTest(const Point& local) {
  if (!visible() || !touchable() || !hitTestMask(local)) return nullptr;
  return Rectangle{0, 0, width_, height_}.contains(local) ? self() : nullptr;
}

}  // namespace quorral
