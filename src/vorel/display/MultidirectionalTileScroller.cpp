#include "vorel/display/MultidirectionalTileScroller.h"

#include "vorel/core/VorelGlobal.h"
#include "vorel/display/TextureMaskStyle.h"
#include "vorel/util/QuorralUtil.h"

namespace vorel {

namespace {
constexpr double MOST_TILES = 10000;

Ptr<Texture> needed(Ptr<Texture> texture) {
  if (!texture) throw runtime::ValueError("tiles need a texture");
  return texture;
}

/// One step of the size at most, since no speed is greater.
double wrap(double place, double center, double tile) {
  if (place < center - tile) return place + tile;
  return place > center + tile ? place - tile : place;
}
}  // namespace

const runtime::ClassInfo& MultidirectionalTileScroller::classInfo() {
  using S = MultidirectionalTileScroller;
  static const runtime::ClassInfo info =
      runtime::Describe<S>("vorel.display.MultidirectionalTileScroller",
                           quorral::DisplayObjectContainer::classInfo())
          .constructor<Ptr<Texture>>()
          .property("angle", &S::angle, &S::setAngle)
          .property("color", &S::color, &S::setColor)
          .property("maskTexture", &S::maskTexture, &S::setMaskTexture)
          .property("speed", &S::speed, &S::setSpeed)
          .property("texture", &S::texture, &S::changeTexture)
          .property("textureHeight", &S::textureHeight, &S::setTextureHeight)
          .property("textureScaleX", &S::textureScaleX, &S::setTextureScaleX)
          .property("textureScaleY", &S::textureScaleY, &S::setTextureScaleY)
          .property("textureWidth", &S::textureWidth, &S::setTextureWidth);
  return info;
}

MultidirectionalTileScroller::MultidirectionalTileScroller(Ptr<Texture> texture)
    : texture_(needed(std::move(texture))),
      areaWidth_(static_cast<uint32_t>(texture_->width())),
      areaHeight_(static_cast<uint32_t>(texture_->height())) {
  setTouchable(VorelGlobal::isBuilderMode());
  addEventListener(quorral::Event::ENTER_FRAME, [this] {
    if (isAnimating_) advance();
  });
  redraw();
}

void MultidirectionalTileScroller::play(double speed, double angle) {
  if (!std::isnan(speed)) setSpeed(speed);
  if (!std::isnan(angle)) setAngle(angle);
  isAnimating_ = true;
}

void MultidirectionalTileScroller::setTexture(Ptr<Texture> texture, double textureScaleX,
                                              double textureScaleY) {
  if (!texture) return;
  stop();
  texture_ = std::move(texture);
  textureScaleX_ = textureScaleX;
  textureScaleY_ = textureScaleY;
  redraw();
}

void MultidirectionalTileScroller::setSize(uint32_t width, uint32_t height) {
  areaWidth_ = width;
  areaHeight_ = height;
  redraw();
}

void MultidirectionalTileScroller::setSpeed(double speed) {
  speed_ = speed > 0 ? std::min(speed, std::min(tileWidth_, tileHeight_)) : 0;
}

double MultidirectionalTileScroller::angle() const {
  return 180 - radians_ * QuorralUtil::RAD_DEG;
}

void MultidirectionalTileScroller::setAngle(double degrees) {
  radians_ = (std::isnan(degrees) ? 180 : 180 - degrees) * QuorralUtil::DEG_RAD;
}

void MultidirectionalTileScroller::setColor(uint32_t color) {
  if (std::exchange(color_, color) != color) redraw();
}

void MultidirectionalTileScroller::setMaskTexture(Ptr<Texture> texture) {
  maskTexture_ = std::move(texture);
  maskImage_ = maskTexture_ ? std::make_shared<quorral::Image>(maskTexture_) : nullptr;
  if (maskImage_) maskImage_->setStyle(std::make_shared<TextureMaskStyle>());
  setMask(maskImage_);
}

void MultidirectionalTileScroller::redraw() {
  tileWidth_ = texture_->width() * std::abs(textureScaleX_);
  tileHeight_ = texture_->height() * std::abs(textureScaleY_);
  if (tiles_) tiles_->removeFromParent(true);
  tiles_ = addChild(std::make_shared<quorral::MeshBatch>());
  tiles_->setTexture(texture_);
  // One more than needed at each side, so that the area stays covered while they slide.
  const double columns = std::ceil(areaWidth_ / tileWidth_) + 2,
               rows = std::ceil(areaHeight_ / tileHeight_) + 2;
  if (!(columns * rows <= MOST_TILES)) throw std::length_error("an area of too many tiles");
  for (int32_t column = 0; column < columns; ++column) {
    for (int32_t row = 0; row < rows; ++row) {
      tiles_->addQuad(*texture_, tileWidth_ * column, tileHeight_ * row, std::abs(textureScaleX_),
                      std::abs(textureScaleY_), color_);
    }
  }
  tiles_->alignPivot();
  tiles_->setX(areaWidth_ / 2.0);
  tiles_->setY(areaHeight_ / 2.0);
  if (!maskImage_) return;
  maskImage_->alignPivot();
  maskImage_->setX(areaWidth_ / 2.0);
  maskImage_->setY(areaHeight_ / 2.0);
}

void MultidirectionalTileScroller::advance() {
  tiles_->setX(wrap(tiles_->x() + std::cos(radians_) * speed_, areaWidth_ / 2.0, tileWidth_));
  tiles_->setY(wrap(tiles_->y() + std::sin(radians_) * speed_, areaHeight_ / 2.0, tileHeight_));
}

}  // namespace vorel
