#pragma once

#include "platform/quorral/display/Image.h"
#include "platform/quorral/display/Sprite.h"

namespace vorel {

using quorral::Rectangle;
using quorral::Texture;
using runtime::Ptr;

/// A picture, often a repeated pattern, that shows only where a second texture is opaque enough.
/// That texture covers the whole image; with a grid its corners keep their size on the screen.
class MaskedImage : public quorral::Image {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  explicit MaskedImage(Ptr<Texture> texture = nullptr) : Image(std::move(texture)) {}

  Ptr<Texture> maskTexture() const { return shape_ ? shape_->texture() : nullptr; }
  void setMaskTexture(Ptr<Texture> texture);  ///< null shows the whole picture
  double maskAlphaThreshold() const { return threshold_; }
  void setMaskAlphaThreshold(double threshold);
  /// In points of the mask's texture.
  const std::optional<Rectangle>& maskScale9Grid() const { return grid_; }
  void setMaskScale9Grid(std::optional<Rectangle> grid);

  void setScaleX(double scale) override;
  void setScaleY(double scale) override;
  using Image::readjustSize;
  void readjustSize(double width, double height) override;

 private:
  void fitMask();

  Ptr<quorral::Sprite> frame_;  ///< the mask: takes the image's scale back for what it holds
  Ptr<quorral::Image> shape_;   ///< null without a mask
  std::optional<Rectangle> grid_;
  double threshold_ = 0.5;
};

}  // namespace vorel
