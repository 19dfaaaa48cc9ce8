#pragma once

#include "platform/quorral/rendering/MeshData.h"

namespace vorel {

/// Leaves out the pixels whose texture is too transparent: a mask with it has the shape of its
/// texture and not of its rectangle.
struct TextureMaskStyle : quorral::MeshStyle {
  explicit TextureMaskStyle(double threshold = 0.5) {
    alphaThreshold = static_cast<float>(threshold);
  }
};

}  // namespace vorel
