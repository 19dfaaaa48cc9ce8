#pragma once

#include <optional>

#include "platform/quorral/display/Quad.h"

namespace quorral {

/// A quad with a texture, optionally as a grid whose middle stretches or repeats. Without a texture
/// nothing is drawn.
class Image : public Quad {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  Image() : Image(nullptr) {}
  explicit Image(Ptr<Texture> texture);

  /// Keeps the size; readjustSize() takes the new texture's. An image without any size takes it at
  /// once.
  void setTexture(Ptr<Texture> texture) override;
  using Quad::readjustSize;
  void readjustSize();

  /// The stretching middle, in points of the texture; corners keep their size on the screen however
  /// the image is scaled.
  const std::optional<Rectangle>& scale9Grid() const { return scale9Grid_; }
  void setScale9Grid(std::optional<Rectangle> grid);
  /// Repeats the texture in tiles that keep their size on the screen, beginning at the grid's x and
  /// y; an empty size takes the texture's.
  const std::optional<Rectangle>& tileGrid() const { return tileGrid_; }
  void setTileGrid(std::optional<Rectangle> grid);
  void setScaleX(double scale) override;
  void setScaleY(double scale) override;

 protected:
  void layout() override;

 private:
  std::optional<Rectangle> scale9Grid_, tileGrid_;
};

}  // namespace quorral
