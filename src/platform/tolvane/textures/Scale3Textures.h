#pragma once

#include "platform/tolvane/textures/Scale9Textures.h"

namespace tolvane {

/// A texture in three parts, of which the middle stretches: two fixed ends of a bar. Layouts give
/// the sizes of the first two as fractions, and after them a direction that isn't "horizontal".
class Scale3Textures : public runtime::Object {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  Scale3Textures(Ptr<quorral::Texture> texture, const Value& scaleRatio);

  Ptr<quorral::Image> createImage() const;

  const Ptr<quorral::Texture> texture;
  const std::string direction;
  const double firstRegionSize, secondRegionSize;  ///< in points of the texture
};

}  // namespace tolvane
