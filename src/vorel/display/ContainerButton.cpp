/*
 * Draws a button from a background image and its children, or in their place from one baked
 * picture with the live children on top. enableDrawCache() bakes that picture, disable() tints it,
 * and render() chooses between the two ways. Size changes go to the background, while the place is
 * also remembered for the press animation to return to.
 */
#include "vorel/display/ContainerButton.h"

#include "platform/quorral/core/Display.h"
#include "vorel/core/VorelGlobal.h"
#include "vorel/text/ColorTextField.h"

namespace vorel {

using quorral::Image;

const runtime::ClassInfo& ContainerButton::classInfo() {
  using B = ContainerButton;
  static const runtime::ClassInfo info =
      runtime::Describe<B>("vorel.display.ContainerButton", PressButton::classInfo())
          .constructor<Ptr<Texture>>()
          .property("background", &B::background, &B::setBackground)
          .property("color", &B::color, &B::setColor)
          .property("scale9Grid", &B::scale9Grid, &B::setScale9Grid);
  return info;
}

ContainerButton::ContainerButton(Ptr<Texture> texture)
    : background_(std::make_shared<Image>(std::move(texture))) {}

void ContainerButton::dispose() {
  drawCache_ = nullptr;
  liveObjects_.clear();
  PressButton::dispose();
}

// Place and size

void ContainerButton::setX(double x) {
  PressButton::setX(x);
  // While the button is moving, the new place is a passing one, so restingPlace() keeps the last
  // one from before.
  if (!isMoving()) rest_.x = x;
}
void ContainerButton::setY(double y) {
  PressButton::setY(y);
  if (!isMoving()) rest_.y = y;
}

void ContainerButton::setWidth(double width) {
  // Written this way round, the test turns away NaN as well as zero and negative widths.
  if (!(width > 0)) return;
  background_->readjustSize(width, faceHeight());
  // width() multiplies by the scale, so a scale of 2 left in place would make a width of 200 read
  // as 400.
  setScaleX(1);
}
void ContainerButton::setHeight(double height) {
  if (!(height > 0)) return;
  background_->readjustSize(faceWidth(), height);
  setScaleY(1);
}

// With a face of 100 by 40 and a scale of 2, the button's own space gives 100 by 40 and another
// space gives 200 by 80 at the transformed corner.
Rectangle ContainerButton::getBounds(const DisplayObject* targetSpace) const {
  if (targetSpace == this) return {0, 0, faceWidth(), faceHeight()};
  const Point corner = getTransformationMatrix(targetSpace).transform(0, 0);
  return {corner.x, corner.y, width(), height()};
}

// Looks

void ContainerButton::setBackground(Ptr<Texture> texture) {
  background_->setTexture(std::move(texture));
}

// With a draw cache the color goes to the cache alone and replaces its grey or white; color()
// still reads the background.
void ContainerButton::setColor(uint32_t color) {
  (drawCache_ ? drawCache_ : background_)->setColor(color);
}

// A tween named "enabled" in the layout takes precedence. Otherwise alpha is touched only if
// disabling lowers it, so that an alpha set elsewhere survives.
void ContainerButton::showEnabled() {
  if (!startNamedTween("enabled") && alphaWhenDisabled() < 1) setAlpha(1);
}

void ContainerButton::showDisabled() {
  if (!startNamedTween("disabled") && alphaWhenDisabled() < 1) setAlpha(alphaWhenDisabled());
}

void ContainerButton::setEnabled(bool enabled) {
  // Compared before the base class takes the new value. Setting the same state again leaves the
  // tint of the cache alone.
  if (enabled != this->enabled()) disable(!enabled);
  PressButton::setEnabled(enabled);
}

// Draw cache

namespace {
/// Gives back the fonts of texts that are in a picture now.
void flushTexts(const quorral::DisplayObjectContainer& container) {
  for (const auto& child : container.children()) {
    // Dynamic children are still drawn live on top of the picture and need their fonts.
    if (child->dynamic()) continue;
    if (auto* text = dynamic_cast<ColorTextField*>(child.get())) {
      text->flush();
    } else if (const auto* inner = dynamic_cast<quorral::Sprite*>(child.get())) {
      flushTexts(*inner);
    }
  }
}
}  // namespace

void ContainerButton::enableDrawCache(bool enable, bool disposeChildren, bool disable) {
  auto* images = VorelGlobal::imageUtil();
  if (!images) return;
  // The old cache goes before the new one is baked, because render() draws nothing but the cache
  // while there is one and would put the old picture into the new.
  drawCache_ = nullptr;
  liveObjects_.clear();
  if (enable) {
    bake(*images);
    this->disable(disable || state() == "disabled");
    // Comes after the baking, which still needs the fonts to draw the texts.
    if (disposeChildren) flushTexts(*this);
  }
  setRequiresRedraw();
}

void ContainerButton::bake(ImageService& images) {
  const auto bitmap = images.convertToBitmapData(*this, &liveObjects_);
  // Without a bitmap there is no cache, and render() goes on drawing the background and children.
  if (!bitmap) return;
  drawCache_ = std::make_shared<Image>(
      Texture::fromBitmap(bitmap, quorral::Display::current().pixelsPerPoint()));
}

// On disabling, the picture is baked while the state is still the old one, and setEnabled() then
// greys it. On enabling, the cache is already gone when setEnabled() runs, so there is nothing to
// tint.
void ContainerButton::setEnableWithDrawCache(bool enabled, bool disposeChildren, bool disable) {
  enableDrawCache(!enabled, disposeChildren, disable);
  setEnabled(enabled);
}

void ContainerButton::disable(bool disable) {
  // White leaves the picture's own colors unchanged.
  if (drawCache_) drawCache_->setColor(disable ? disableColor_ : 0xFFFFFF);
}

void ContainerButton::render(quorral::Painter& painter) {
  if (drawCache_) {
    VorelGlobal::imageUtil()->renderDrawCache(painter, 1, *drawCache_, liveObjects_);
    return;
  }
  // The background is no child, so the base class wouldn't draw it; it comes first to lie beneath
  // the children.
  painter.drawObject(*background_);
  PressButton::render(painter);
}

}  // namespace vorel
