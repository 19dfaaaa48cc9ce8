#pragma once

#include <optional>

#include "vorel/display/SimpleImageButton.h"

namespace vorel {

/// A picture button whose face is put together of a background, which stretches, and a picture in
/// its middle, which keeps its size. Both are drawn into one texture.
class ImageButton : public SimpleImageButton {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  explicit ImageButton(Ptr<Texture> texture = nullptr, const std::string& text = "");

  const Ptr<Texture>& background() const { return background_->texture(); }
  void setBackground(Ptr<Texture> texture);
  const Ptr<Texture>& topImage() const { return top_->texture(); }
  /// Puts a picture in the middle in its own size; null changes nothing. Layouts name it
  /// "topImage".
  void placeTopImage(Ptr<Texture> texture);
  /// Puts another picture into the place of the present one, or over the whole face when there is
  /// none; null changes nothing.
  void setTopImage(Ptr<Texture> texture);
  const std::optional<Rectangle>& scale9Grid() const { return background_->scale9Grid(); }
  /// Shows with the next change of size or picture.
  void setScale9Grid(std::optional<Rectangle> grid) { background_->setScale9Grid(grid); }

  void setWidth(double width) override;
  void setHeight(double height) override;
  void render(quorral::Painter& painter) override;

 private:
  void centerTop();
  /// The face shows in the size that was set, whatever the button's scale.
  void resetBody();
  void bake();
  void markFace();

  Ptr<quorral::Sprite>
      parts_;  ///< no child: what the face is drawn from, in its size on the screen
  Ptr<quorral::Image> background_, top_;
  bool stale_ = false;  ///< the face is drawn anew before it shows
};

}  // namespace vorel
