#pragma once

#include "platform/quorral/rendering/MeshData.h"

namespace vorel {

/// Exchanges red and blue, for pixels that come in the other order, and lightens or darkens them.
class RGBAToBGRAStyle : public quorral::MeshStyle {
 public:
  explicit RGBAToBGRAStyle(double redOffset = 0, double greenOffset = 0, double blueOffset = 0,
                           double alphaOffset = 0);
  /// From -1 to 1 each.
  void setTo(double redOffset = 0, double greenOffset = 0, double blueOffset = 0,
             double alphaOffset = 0);
};

}  // namespace vorel
