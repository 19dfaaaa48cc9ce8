#include "vorel/display/MaskedImage.h"

#include "vorel/display/TextureMaskStyle.h"

namespace vorel {

const runtime::ClassInfo& MaskedImage::classInfo() {
  using M = MaskedImage;
  static const runtime::ClassInfo info =
      runtime::Describe<M>("vorel.display.MaskedImage", Image::classInfo())
          .constructor<Ptr<Texture>>()
          .property("maskTexture", &M::maskTexture, &M::setMaskTexture)
          .property("maskAlphaThreshold", &M::maskAlphaThreshold, &M::setMaskAlphaThreshold)
          .property("maskScale9Grid", &M::maskScale9Grid, &M::setMaskScale9Grid);
  return info;
}

void MaskedImage::setMaskTexture(Ptr<Texture> texture) {
  shape_ = texture ? std::make_shared<Image>(std::move(texture)) : nullptr;
  frame_ = shape_ ? std::make_shared<quorral::Sprite>() : nullptr;
  setMask(frame_);
  if (!shape_) return;
  frame_->addChild(shape_);
  shape_->setStyle(std::make_shared<TextureMaskStyle>(threshold_));
  shape_->setScale9Grid(grid_);
  fitMask();
}

void MaskedImage::setMaskAlphaThreshold(double threshold) {
  threshold_ = threshold;
  if (shape_) shape_->setStyle(std::make_shared<TextureMaskStyle>(threshold));
}

void MaskedImage::setMaskScale9Grid(std::optional<Rectangle> grid) {
  grid_ = grid;
  if (shape_) shape_->setScale9Grid(grid);
}

void MaskedImage::setScaleX(double scale) {
  Image::setScaleX(scale);
  fitMask();
}
void MaskedImage::setScaleY(double scale) {
  Image::setScaleY(scale);
  fitMask();
}
void MaskedImage::readjustSize(double width, double height) {
  Image::readjustSize(width, height);
  fitMask();
}

void MaskedImage::fitMask() {
  const double stretchX = std::abs(scaleX()), stretchY = std::abs(scaleY());
  if (!shape_ || stretchX == 0 || stretchY == 0) return;
  frame_->setScaleX(1 / stretchX);
  frame_->setScaleY(1 / stretchY);
  shape_->readjustSize(quadWidth() * stretchX, quadHeight() * stretchY);
}

}  // namespace vorel
