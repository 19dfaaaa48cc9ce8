#pragma once

#include "platform/quorral/display/Image.h"

namespace tolvane {

using runtime::Ptr;
using runtime::Value;

/// A texture with the part of it that stretches. Layouts give the part as fractions: left, top,
/// width and height.
class Scale9Textures : public runtime::Object {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  Scale9Textures(Ptr<quorral::Texture> texture, const quorral::Rectangle& grid)
      : texture(std::move(texture)), grid(grid) {}
  Scale9Textures(const Ptr<quorral::Texture>& texture, const Value& scaleRatio);

  Ptr<quorral::Image> createImage() const;

  const Ptr<quorral::Texture> texture;
  const quorral::Rectangle grid;  ///< in points of the texture
};

}  // namespace tolvane
