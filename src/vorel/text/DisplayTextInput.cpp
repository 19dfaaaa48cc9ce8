/*
 * Builds a sprite from an image, a text field above it and a text input that is no child of the
 * sprite. When a touch on the sprite ends, the input goes onto the stage and gets the focus, while
 * image and field stay as they are. The input makes its editors through a factory that returns
 * CustomTextEditor objects.
 */
#include "vorel/text/DisplayTextInput.h"

#include "platform/quorral/display/Stage.h"
#include "platform/quorral/events/Touch.h"
#include "vorel/text/CustomTextEditor.h"

namespace vorel {

const runtime::ClassInfo& DisplayTextInput::classInfo() {
  using I = DisplayTextInput;
  static const runtime::ClassInfo info =
      runtime::Describe<I>("vorel.display.DisplayTextInput", Sprite::classInfo())
          .constructor<Ptr<quorral::Texture>>()
          .property("imageWidth", &I::imageWidth, &I::setImageWidth)
          .property("imageHeight", &I::imageHeight, &I::setImageHeight)
          .property("textX", &I::textX, &I::setTextX)
          .property("textY", &I::textY, &I::setTextY)
          .property("textWidth", &I::textWidth, &I::setTextWidth)
          .property("textHeight", &I::textHeight, &I::setTextHeight)
          .property("text", &I::text, &I::setText)
          .property("format", &I::format, &I::setFormat)
          .property("fontSize", &I::fontSize, &I::setFontSize)
          .property("basefont", &I::basefont, &I::setBasefont)
          .property("outline", &I::outline, &I::setOutline)
          .property("outlineColor", &I::outlineColor, &I::setOutlineColor)
          .property("outlineStrength", &I::outlineStrength, &I::setOutlineStrength)
          .property("outlineBlur", &I::outlineBlur, &I::setOutlineBlur)
          .property("onelineMode", &I::onelineMode, &I::setOnelineMode)
          .property("letterSpacing", &I::letterSpacing, &I::setLetterSpacing)
          .property("inputFieldTexture", &I::inputFieldTexture, &I::setInputFieldTexture)
          .property("scale9Grid", &I::scale9Grid, &I::setScale9Grid)
          .property("keyboardType", &I::keyboardType, &I::setKeyboardType)
          .property("inputMultiLineMode", &I::inputMultiLineMode)
          .property("inputMaxChars", &I::inputMaxChars);
  return info;
}

DisplayTextInput::DisplayTextInput(Ptr<quorral::Texture> texture)
    : image_(std::make_shared<quorral::Image>(std::move(texture))),
      field_(std::make_shared<ColorTextField>()),
      input_(std::make_shared<tolvane::TextInput>()) {
  constexpr double INPUT_SIZE = 10;
  addChild(image_);
  // The field lies over the image, so it must leave touches on the text to what is below.
  field_->setTouchable(false);
  addChild(field_);
  input_->setTouchable(false);
  input_->setWidth(INPUT_SIZE);
  input_->setHeight(INPUT_SIZE);
  input_->setBackgroundSkin(std::make_shared<quorral::Quad>(INPUT_SIZE, INPUT_SIZE));
  input_->setTextEditorFactory(createTextEditorFunction());
  // Comes after size, skin and editor factory are set, so that it works with these. The input has
  // no parent yet.
  input_->validate();
  addEventListener(quorral::TouchEvent::TOUCH, [this](quorral::Event& event) {
    const auto& touches = dynamic_cast<quorral::TouchEvent&>(event);
    if (touches.getTouch(*this, quorral::TouchPhase::ENDED)) openInput();
  });
}

void DisplayTextInput::dispose() {
  if (isDisposed()) return;
  // The input has no parent or hangs on the stage, so disposing the sprite with its children
  // wouldn't reach it. The check above keeps a second call from disposing it again.
  input_->dispose();
  Sprite::dispose();
}

void DisplayTextInput::setInputFieldTexture(Ptr<quorral::Texture> texture) {
  // Measured before the texture changes, and over the whole sprite with its text: an image 100
  // wide under a field that reaches to 120 becomes 120 wide.
  const double width = this->width(), height = this->height();
  image_->setTexture(std::move(texture));
  image_->setWidth(width);
  image_->setHeight(height);
}

tolvane::TextInput::EditorFactory DisplayTextInput::createTextEditorFunction() {
  return [] { return std::make_shared<CustomTextEditor>(); };
}

void DisplayTextInput::openInput() {
  // Off the stage there is nothing to add the input to, and the touch has no effect.
  if (!stage()) return;
  stage()->addChild(input_);
  input_->setY(0);
  input_->setFocus();
}

}  // namespace vorel
