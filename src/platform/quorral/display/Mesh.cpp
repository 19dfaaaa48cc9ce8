/*
 * Holds triangles as vertices and indices, and draws, tints, measures and hit-tests them. The
 * colour lives both in color_ and in each vertex, and render hands the painter the vertices, so
 * setColor rewrites them all. MeshBatch appends quads to the same data, so that many are drawn in
 * one call with the batch's own texture and style.
 */
#include "platform/quorral/display/Mesh.h"

#include "platform/quorral/rendering/Painter.h"

namespace quorral {

const runtime::ClassInfo& Mesh::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<Mesh>("quorral.display.Mesh", DisplayObject::classInfo())
          .property("color", &Mesh::color, &Mesh::setColor)
          .property("texture", &Mesh::texture, &Mesh::setTexture);
  return info;
}

void Mesh::setData(MeshData data) {
  data_ = std::move(data);
  setRequiresRedraw();
}

void Mesh::setTexture(Ptr<Texture> texture) {
  texture_ = std::move(texture);
  setRequiresRedraw();
}

void Mesh::setStyle(Ptr<MeshStyle> style) {
  style_ = std::move(style);
  setRequiresRedraw();
}

void Mesh::setColor(uint32_t color) {
  color_ = color & 0xFFFFFF;
  // Only the colour changes; each vertex keeps its alpha, read from the top eight bits, where 128
  // means 128 / 255. Vertices added later are not tinted by this call.
  for (Vertex& vertex : data_.vertices)
    vertex.color = vertexColor(color_, (vertex.color >> 24) / 255.0);
  setRequiresRedraw();
}

Rectangle Mesh::getBounds(const DisplayObject* targetSpace) const {
  const Matrix matrix = getTransformationMatrix(targetSpace);
  // An empty mesh has no extent but still a place: its own origin in the target space.
  if (data_.vertices.empty()) return {matrix.tx, matrix.ty, 0, 0};
  constexpr double FAR = std::numeric_limits<double>::infinity();
  double left = FAR, top = FAR, right = -FAR, bottom = -FAR;
  for (const Vertex& vertex : data_.vertices) {
    const Point point = matrix.transform(vertex.x, vertex.y);
    left = std::min(left, point.x);
    right = std::max(right, point.x);
    top = std::min(top, point.y);
    bottom = std::max(bottom, point.y);
  }
  return {left, top, right - left, bottom - top};
}

Ptr<DisplayObject> Mesh::hitTest(const Point& local) {
  if (!visible() || !touchable() || !hitTestMask(local)) return nullptr;
  // Tells by its sign on which side of an edge the point lies. For the triangle (0,0), (10,0),
  // (0,10), the point (2,2) gives 20, 60 and 20, a hit; (8,8) gives 80, -60 and 80, a miss.
  // Accepting all signs alike either way makes the winding irrelevant, and a zero counts the edge
  // as inside.
  const auto side = [&](const Vertex& from, const Vertex& to) {
    return (to.x - from.x) * (local.y - from.y) - (to.y - from.y) * (local.x - from.x);
  };
  for (size_t i = 0; i + 2 < data_.indices.size(); i += 3) {
    const Vertex& a = data_.vertices[data_.indices[i]];
    const Vertex& b = data_.vertices[data_.indices[i + 1]];
    const Vertex& c = data_.vertices[data_.indices[i + 2]];
    const double ab = side(a, b), bc = side(b, c), ca = side(c, a);
    if ((ab >= 0 && bc >= 0 && ca >= 0) || (ab <= 0 && bc <= 0 && ca <= 0)) return self();
  }
  return nullptr;
}

void Mesh::render(Painter& painter) {
  painter.drawMesh(data_, texture_.get(), style_.get());
}

const runtime::ClassInfo& MeshBatch::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<MeshBatch>("quorral.display.MeshBatch", Mesh::classInfo());
  return info;
}

// The texture gives only the place of its pixels and its coordinates; it is not kept. The batch
// draws with the texture set on it, so the coordinates must belong to that one.
void MeshBatch::addQuad(const Texture& texture, double x, double y, double scaleX, double scaleY,
                        uint32_t color, double alpha) {
  const size_t first = data_.vertices.size();
  // Checked before anything is added, so a batch that throws is unchanged. With 65,532 vertices
  // one more quad still fits.
  if (first + 4 > 0x10000) throw std::length_error("a mesh batch holds 65,536 vertices at most");
  const Rectangle content = texture.content();
  const uint32_t tint = vertexColor(color, alpha);
  for (int32_t corner = 0; corner < 4; ++corner) {
    const int32_t right = corner & 1, lower = corner >> 1;
    const Point uv = texture.toGpu(right, lower);
    data_.vertices.push_back({static_cast<float>(x + (content.x + right * content.width) * scaleX),
                              static_cast<float>(y + (content.y + lower * content.height) * scaleY),
                              static_cast<float>(uv.x), static_cast<float>(uv.y), tint});
  }
  appendQuadIndices(data_.indices, first);
  setRequiresRedraw();
}

}  // namespace quorral
