#pragma once

#include <cstdint>
#include <vector>

#include "platform/quorral/geom/Geometry.h"

namespace quorral {

/// Colours are premultiplied RGBA bytes, red first in memory. Texture coordinates count over the
/// whole picture on the GPU: take them from Texture::toGpu().
struct Vertex {
  float x = 0, y = 0;
  float u = 0, v = 0;
  uint32_t color = 0xFFFFFFFF;
};

/// Triangles, three indices each.
struct MeshData {
  std::vector<Vertex> vertices;
  std::vector<uint16_t> indices;
};

/// 0xRRGGBB and an alpha as a premultiplied vertex colour.
uint32_t vertexColor(uint32_t rgb, double alpha = 1);
/// The two triangles of four vertices that lie 0 1 above 2 3.
inline void appendQuadIndices(std::vector<uint16_t>& indices, size_t firstVertex) {
  const auto at = [firstVertex](size_t i) { return static_cast<uint16_t>(firstVertex + i); };
  indices.insert(indices.end(), {at(0), at(1), at(2), at(1), at(3), at(2)});
}

/// What the GPU can do beside texture times colour. Meshes share a style by pointer;
/// different styles are different draw calls.
struct MeshStyle : runtime::Object {
  float alphaThreshold = 0;        ///< pixels below it are discarded: for masks with holes
  float offset[4] = {0, 0, 0, 0};  ///< RGBA added to each pixel, times its alpha
  bool swapRedBlue = false;        ///< for pixels that come as BGRA
};

}  // namespace quorral
