#include "vorel/display/ImageButton.h"

#include "platform/quorral/core/Display.h"

namespace vorel {

using quorral::Image;

const runtime::ClassInfo& ImageButton::classInfo() {
  using B = ImageButton;
  static const runtime::ClassInfo info =
      runtime::Describe<B>("vorel.display.ImageButton", SimpleImageButton::classInfo())
          .constructor<Ptr<Texture>>()
          .constructor<Ptr<Texture>, std::string>()
          .property("background", &B::background, &B::setBackground)
          .property("topImage", &B::topImage, &B::placeTopImage)
          .property("scale9Grid", &B::scale9Grid, &B::setScale9Grid);
  return info;
}

ImageButton::ImageButton(Ptr<Texture> texture, const std::string& text)
    : SimpleImageButton(texture, text),
      parts_(std::make_shared<quorral::Sprite>()),
      background_(parts_->addChild(std::make_shared<Image>(texture))),
      top_(parts_->addChild(std::make_shared<Image>())) {}

void ImageButton::markFace() {
  stale_ = true;
  setRequiresRedraw();
}

void ImageButton::setWidth(double width) {
  if (!(width > 0)) return;
  SimpleImageButton::setWidth(width);
  background_->readjustSize(width, background_->quadHeight());
  centerTop();
  markFace();
}

void ImageButton::setHeight(double height) {
  if (!(height > 0)) return;
  SimpleImageButton::setHeight(height);
  background_->readjustSize(background_->quadWidth(), height);
  centerTop();
  markFace();
}

void ImageButton::centerTop() {
  top_->setX(std::trunc((background_->quadWidth() - top_->quadWidth()) / 2));
  top_->setY(std::trunc((background_->quadHeight() - top_->quadHeight()) / 2));
}

void ImageButton::resetBody() {
  SimpleImageButton::setWidth(background_->quadWidth());
  SimpleImageButton::setHeight(background_->quadHeight());
}

void ImageButton::setBackground(Ptr<Texture> texture) {
  background_->setTexture(std::move(texture));
  resetBody();
  markFace();
}

void ImageButton::placeTopImage(Ptr<Texture> texture) {
  if (!texture) return;
  top_->setTexture(std::move(texture));
  top_->readjustSize();
  centerTop();
  resetBody();
  markFace();
}

void ImageButton::setTopImage(Ptr<Texture> texture) {
  if (!texture) return;
  if (!top_->texture()) {
    top_->readjustSize(background_->quadWidth(), background_->quadHeight());
    centerTop();
  }
  top_->setTexture(std::move(texture));
  markFace();
}

void ImageButton::bake() {
  auto& display = quorral::Display::current();
  const auto face =
      display.drawToTexture(*parts_, {0, 0, background_->quadWidth(), background_->quadHeight()},
                            display.pixelsPerPoint());
  if (!face) return;
  face->setRestore(guard(this, [this] { markFace(); }));
  setTexture(face);
}

void ImageButton::render(quorral::Painter& painter) {
  if (std::exchange(stale_, false)) bake();
  SimpleImageButton::render(painter);
}

}  // namespace vorel
