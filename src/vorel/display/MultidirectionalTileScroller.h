#pragma once

#include <cmath>

#include "platform/quorral/display/DisplayObjectContainer.h"
#include "platform/quorral/display/Image.h"

namespace vorel {

using quorral::Texture;
using runtime::Ptr;

/// An area filled with copies of a texture that slide on without end. Speeds are in points for each
/// frame.
class MultidirectionalTileScroller : public quorral::DisplayObjectContainer {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  explicit MultidirectionalTileScroller(Ptr<Texture> texture);

  /// Numbers that aren't given stay as they are.
  void play(double speed = NAN, double angle = NAN);
  void stop() { isAnimating_ = false; }
  bool isAnimating() const { return isAnimating_; }

  /// Ends the motion, as do the scales.
  void setTexture(Ptr<Texture> texture, double textureScaleX = 1, double textureScaleY = 1);
  const Ptr<Texture>& texture() const { return texture_; }
  void changeTexture(Ptr<Texture> texture) {
    setTexture(std::move(texture), textureScaleX_, textureScaleY_);
  }
  double textureScaleX() const { return textureScaleX_; }
  void setTextureScaleX(double scale) { setTexture(texture_, scale, textureScaleY_); }
  double textureScaleY() const { return textureScaleY_; }
  void setTextureScaleY(double scale) { setTexture(texture_, textureScaleX_, scale); }

  /// Of the area that is filled.
  void setSize(uint32_t width, uint32_t height);
  uint32_t textureWidth() const { return areaWidth_; }
  void setTextureWidth(uint32_t width) { setSize(width, areaHeight_); }
  uint32_t textureHeight() const { return areaHeight_; }
  void setTextureHeight(uint32_t height) { setSize(areaWidth_, height); }

  /// At most the smaller side of a tile.
  double speed() const { return speed_; }
  void setSpeed(double speed);
  /// In degrees: 0 slides left, 90 down, 180 right, 270 up.
  double angle() const;
  void setAngle(double degrees);
  uint32_t color() const { return color_; }  ///< tints the tiles
  void setColor(uint32_t color);
  /// The area takes the shape of this texture.
  const Ptr<Texture>& maskTexture() const { return maskTexture_; }
  void setMaskTexture(Ptr<Texture> texture);

 private:
  void redraw();
  void advance();

  Ptr<Texture> texture_, maskTexture_;
  uint32_t areaWidth_, areaHeight_;
  double textureScaleX_ = 1, textureScaleY_ = 1, tileWidth_ = 0, tileHeight_ = 0;
  Ptr<quorral::MeshBatch> tiles_;
  Ptr<quorral::Image> maskImage_;
  double speed_ = 0, radians_ = 0;
  bool isAnimating_ = false;
  uint32_t color_ = 0xFFFFFF;
};

}  // namespace vorel
