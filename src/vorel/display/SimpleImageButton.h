#pragma once

#include "platform/quorral/display/Image.h"
#include "vorel/display/PressButton.h"

namespace quorral {
class TextField;
}

namespace vorel {

/// A button that is one picture, perhaps with a text. Growth and fading when disabled apply to the
/// picture, so that the button's own place and look stay the screen's.
class SimpleImageButton : public PressButton {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  explicit SimpleImageButton(Ptr<Texture> texture = nullptr, const std::string& text = "");

  const Ptr<Texture>& texture() const { return body_->texture(); }
  void setTexture(Ptr<Texture> texture) { body_->setTexture(std::move(texture)); }
  uint32_t color() const { return color_; }
  void setColor(uint32_t color);

  void setWidth(double width) override;
  void setHeight(double height) override;

  /// Without growth under the finger, or with it again; the layout's tweens play in any case.
  void setTweenDiable(bool disable) { setBuiltInTweens(!disable); }
  /// From now on nothing shows that the button is pressed.
  void disableStateDown() { showsPress_ = false; }

 protected:
  double faceWidth() const override { return body_->quadWidth(); }
  double faceHeight() const override { return body_->quadHeight(); }
  Ptr<DisplayObject> pressedPart() override { return contents_; }
  void press() override;
  void showEnabled() override;
  void showDisabled() override;
  void handleTouch(const quorral::Touch* touch) override;

 private:
  void resize(double width, double height);
  void tint();

  Ptr<quorral::Sprite> contents_;
  Ptr<quorral::Image> body_;
  Ptr<quorral::TextField> label_;  ///< null without a text
  uint32_t color_ = 0xFFFFFF;
  bool showsPress_ = true;
};

}  // namespace vorel
