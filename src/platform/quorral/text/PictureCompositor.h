#pragma once

#include "platform/quorral/text/TextField.h"

namespace quorral {

/// Draws each text as one picture, with the machine's fonts where the game has no face of that
/// name.
class PictureCompositor : public TextCompositor {
 public:
  Rectangle fillMeshes(DisplayObjectContainer& meshes, double width, double height,
                       const std::string& text, const TextFormat& format,
                       const TextOptions& options) override;
};

}  // namespace quorral
