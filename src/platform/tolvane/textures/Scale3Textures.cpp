/*
 * Turns two fractions and a direction into sizes along the texture, and makes images whose middle
 * part stretches that way.
 */
#include "platform/tolvane/textures/Scale3Textures.h"

namespace tolvane {

namespace {
constexpr const char* HORIZONTAL = "horizontal";

double length(const quorral::Texture& texture, const std::string& direction) {
  return direction == HORIZONTAL ? texture.width() : texture.height();
}
}  // namespace

const runtime::ClassInfo& Scale3Textures::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<Scale3Textures>("tolvane.textures.Scale3Textures",
                                        runtime::Object().classOf())
          .constructor<Ptr<quorral::Texture>, Value>();
  return info;
}

// The sizes are worked out from the members texture and direction, so those two must stay declared
// before them. Fractions of 0.3 and 0.4 on a texture 100 wide give 30 and 40, which leaves 30 for
// the last part.
Scale3Textures::Scale3Textures(Ptr<quorral::Texture> from, const Value& scaleRatio)
    : texture(std::move(from)),
      direction(scaleRatio.at(2).toText(HORIZONTAL)),
      firstRegionSize(length(*texture, direction) * scaleRatio.at(0).asNumber()),
      secondRegionSize(length(*texture, direction) * scaleRatio.at(1).asNumber()) {}

// The grid spans the whole texture across the direction, so there are no fixed borders on those
// sides.
Ptr<quorral::Image> Scale3Textures::createImage() const {
  const auto image = std::make_shared<quorral::Image>(texture);
  image->setScale9Grid(
      direction == HORIZONTAL
          ? quorral::Rectangle{firstRegionSize, 0, secondRegionSize, texture->height()}
          : quorral::Rectangle{0, firstRegionSize, texture->width(), secondRegionSize});
  return image;
}

}  // namespace tolvane
