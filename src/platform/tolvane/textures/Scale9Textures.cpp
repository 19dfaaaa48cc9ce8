/*
 * Keeps a texture with its stretching grid and makes a new image from the two on each call, all
 * sharing the one texture.
 */
#include "platform/tolvane/textures/Scale9Textures.h"

namespace tolvane {

const runtime::ClassInfo& Scale9Textures::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<Scale9Textures>("tolvane.textures.Scale9Textures",
                                        runtime::Object().classOf())
          .constructor<Ptr<quorral::Texture>, Value>();
  return info;
}

// Left and width are fractions of the texture's width, top and height of its height: 0.25, 0.5,
// 0.5, 0.25 on 60 by 40 give 15, 20, 30, 10. The texture is read here, so it must not be null.
Scale9Textures::Scale9Textures(const Ptr<quorral::Texture>& texture, const Value& scaleRatio)
    : Scale9Textures(texture, {texture->width() * scaleRatio.at(0).asNumber(),
                               texture->height() * scaleRatio.at(1).asNumber(),
                               texture->width() * scaleRatio.at(2).asNumber(),
                               texture->height() * scaleRatio.at(3).asNumber()}) {}

Ptr<quorral::Image> Scale9Textures::createImage() const {
  const auto image = std::make_shared<quorral::Image>(texture);
  image->setScale9Grid(grid);
  return image;
}

}  // namespace tolvane
