#pragma once

#include <optional>

#include "platform/quorral/display/Image.h"
#include "vorel/core/Services.h"
#include "vorel/display/PressButton.h"

namespace vorel {

/// The button of almost every screen: a background with whatever the layout puts on it. It can keep
/// a picture of itself with its static children, the draw cache, on which only the dynamic ones are
/// drawn anew; changes to the static ones show after the next enableDrawCache().
class ContainerButton : public PressButton {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  explicit ContainerButton(Ptr<Texture> texture = nullptr);
  void dispose() override;

  /// Makes the draw cache anew, or removes it. `disposeChildren` gives the fonts of its texts back;
  /// `disable` makes it grey though the button stays enabled.
  void enableDrawCache(bool enable = true, bool disposeChildren = false, bool disable = false);
  /// A disabled button is shown by a grey draw cache, an enabled one without any.
  void setEnableWithDrawCache(bool enabled, bool disposeChildren = false, bool disable = false);
  /// Greys the draw cache, if there is one; the button stays as it is.
  void disable(bool disable);
  void setDisableColor(uint32_t color) { disableColor_ = color; }
  void setEnabled(bool enabled) override;

  /// Without growth under the finger; the layout's tweens still play.
  void setTweenDisable() { setBuiltInTweens(false); }
  /// A quick move cancels the tap.
  void setTouchMovedCancel(bool cancel) { setCancelOnMove(cancel); }

  const Ptr<Texture>& background() const { return background_->texture(); }
  void setBackground(Ptr<Texture> texture);
  uint32_t color() const { return background_->color(); }
  void setColor(uint32_t color);
  const std::optional<Rectangle>& scale9Grid() const { return background_->scale9Grid(); }
  void setScale9Grid(std::optional<Rectangle> grid) { background_->setScale9Grid(grid); }

  void setX(double x) override;
  void setY(double y) override;
  double width() const override { return faceWidth() * scaleX(); }
  void setWidth(double width) override;
  double height() const override { return faceHeight() * scaleY(); }
  void setHeight(double height) override;
  /// The background at the button's place: children, rotation and the scale of what holds the
  /// button don't count.
  Rectangle getBounds(const DisplayObject* targetSpace) const override;
  void render(quorral::Painter& painter) override;

 protected:
  double faceWidth() const override { return background_->quadWidth(); }
  double faceHeight() const override { return background_->quadHeight(); }
  Ptr<DisplayObject> pressedPart() override { return self(); }
  Point restingPlace() const override { return rest_; }
  void showEnabled() override;
  void showDisabled() override;

 private:
  void bake(ImageService& images);

  Ptr<quorral::Image> background_;  ///< no child
  uint32_t disableColor_ = 0xBEBEBE;
  Point rest_;
  Ptr<quorral::Image> drawCache_;
  std::vector<DrawCacheObject> liveObjects_;
};

}  // namespace vorel
