#pragma once

#include <cstdint>
#include <vector>

#include "platform/quorral/geom/Geometry.h"

namespace quorral {

/// Colours are premultiplied RGBA bytes, red first in memory.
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

/// What the one GPU program can do beside texture times colour. Meshes share a style by pointer;
/// different styles are different draw calls.
struct MeshStyle : runtime::Object {
  float alphaThreshold = 0;        ///< pixels below it are discarded: for masks with holes
  float offset[4] = {0, 0, 0, 0};  ///< RGBA added to each pixel, times its alpha
  bool swapRedBlue = false;        ///< for pixels that come as BGRA
};

}  // namespace quorral
