#include "vorel/display/SimpleImageButton.h"

#include "platform/quorral/text/TextField.h"

namespace vorel {

namespace {
constexpr uint32_t DISABLE_COLOR = 0xBEBEBE;

/// The size before scaling that shows as `size`.
double unscaled(double size, double scale) {
  return scale == 0 ? size : size / std::abs(scale);
}
}  // namespace

const runtime::ClassInfo& SimpleImageButton::classInfo() {
  using B = SimpleImageButton;
  static const runtime::ClassInfo info =
      runtime::Describe<B>("vorel.display.SimpleImageButton", PressButton::classInfo())
          .constructor<Ptr<Texture>>()
          .constructor<Ptr<Texture>, std::string>()
          .property("texture", &B::texture, &B::setTexture)
          .property("color", &B::color, &B::setColor);
  return info;
}

SimpleImageButton::SimpleImageButton(Ptr<Texture> texture, const std::string& text)
    : contents_(std::make_shared<quorral::Sprite>()),
      body_(std::make_shared<quorral::Image>(std::move(texture))) {
  // The face as a whole takes the touches.
  contents_->setTouchable(false);
  contents_->addChild(body_);
  if (!text.empty()) {
    label_ =
        contents_->addChild(std::make_shared<quorral::TextField>(faceWidth(), faceHeight(), text));
  }
  addChild(contents_);
}

void SimpleImageButton::setWidth(double width) {
  if (width > 0) resize(unscaled(width, scaleX()), faceHeight());
}
void SimpleImageButton::setHeight(double height) {
  if (height > 0) resize(faceWidth(), unscaled(height, scaleY()));
}

void SimpleImageButton::resize(double width, double height) {
  body_->readjustSize(width, height);
  if (!label_) return;
  label_->setWidth(width);
  label_->setHeight(height);
}

void SimpleImageButton::setColor(uint32_t color) {
  color_ = color;
  tint();
}

void SimpleImageButton::tint() {
  const bool greyed = state() == "disabled" && alphaWhenDisabled() >= 1;
  body_->setColor(greyed ? DISABLE_COLOR : color_);
}

void SimpleImageButton::showEnabled() {
  if (alphaWhenDisabled() < 1 && !startNamedTween("enabled")) contents_->setAlpha(1);
  tint();
}

void SimpleImageButton::showDisabled() {
  if (alphaWhenDisabled() < 1 && !startNamedTween("disabled"))
    contents_->setAlpha(alphaWhenDisabled());
  tint();
}

void SimpleImageButton::press() {
  if (showsPress_) PressButton::press();
}

void SimpleImageButton::handleTouch(const quorral::Touch* touch) {
  if (!touch) return setState("up");
  PressButton::handleTouch(touch);
}

}  // namespace vorel
