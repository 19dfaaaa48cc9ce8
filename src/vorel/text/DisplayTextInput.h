/*
 * Declares a sprite whose accessors for picture and text pass straight through to an image and a
 * text field. The values live in those two objects, so there is no second copy to keep in step.
 * The text input is a separate part that owners reach through input(); what is typed there gets
 * into the shown text only when somebody calls setText().
 */
#pragma once

#include "platform/quorral/display/Image.h"
#include "platform/tolvane/controls/TextInput.h"
#include "vorel/text/ColorTextField.h"

namespace vorel {

/// A text over the picture of an input field. A touch opens the system's text entry for an input
/// that isn't seen; the shown text stays the owner's business.
class DisplayTextInput : public quorral::Sprite {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  explicit DisplayTextInput(Ptr<quorral::Texture> texture);
  void dispose() override;

  // The size of the image alone. The sprite's own width() and height() take in the text field too.
  double imageWidth() const { return image_->width(); }
  void setImageWidth(double width) { image_->setWidth(width); }
  double imageHeight() const { return image_->height(); }
  void setImageHeight(double height) { image_->setHeight(height); }
  // In the sprite's coordinates, since the field is a child of the sprite and not of the image:
  // resizing the image leaves the text where it is.
  double textX() const { return field_->x(); }
  void setTextX(double x) { field_->setX(x); }
  double textY() const { return field_->y(); }
  void setTextY(double y) { field_->setY(y); }
  double textWidth() const { return field_->width(); }
  void setTextWidth(double width) { field_->setWidth(width); }
  double textHeight() const { return field_->height(); }
  void setTextHeight(double height) { field_->setHeight(height); }

  // What the field shows, which can differ from what the input holds.
  const std::string& text() const { return field_->text(); }
  void setText(const std::string& text) { field_->setText(text); }
  const Ptr<quorral::TextFormat>& format() const { return field_->format(); }
  void setFormat(Ptr<quorral::TextFormat> format) { field_->setFormat(std::move(format)); }
  double fontSize() const { return field_->fontSize(); }
  void setFontSize(double size) { field_->setFontSize(size); }
  const std::string& basefont() const { return field_->basefont(); }
  void setBasefont(const std::string& name) { field_->setBasefont(name); }
  bool outline() const { return field_->outline(); }
  void setOutline(bool outline) { field_->setOutline(outline); }
  uint32_t outlineColor() const { return field_->outlineColor(); }
  void setOutlineColor(uint32_t color) { field_->setOutlineColor(color); }
  double outlineStrength() const { return field_->outlineStrength(); }
  void setOutlineStrength(double strength) { field_->setOutlineStrength(strength); }
  double outlineBlur() const { return field_->outlineBlur(); }
  void setOutlineBlur(double blur) { field_->setOutlineBlur(blur); }
  bool onelineMode() const { return field_->onelineMode(); }
  void setOnelineMode(bool oneline) { field_->setOnelineMode(oneline); }
  int32_t letterSpacing() const { return field_->letterSpacing(); }
  void setLetterSpacing(int32_t spacing) { field_->setLetterSpacing(spacing); }

  const Ptr<quorral::Texture>& inputFieldTexture() const { return image_->texture(); }
  /// The picture takes the size of the whole.
  void setInputFieldTexture(Ptr<quorral::Texture> texture);
  const std::optional<quorral::Rectangle>& scale9Grid() const { return image_->scale9Grid(); }
  void setScale9Grid(std::optional<quorral::Rectangle> grid) { image_->setScale9Grid(grid); }

  // The factory captures nothing, so it may outlive the object that asked for it.
  static tolvane::TextInput::EditorFactory createTextEditorFunction();
  // Without a parent until the first touch opens it. From then on it belongs to the stage's
  // children, so moving or hiding this sprite doesn't carry it along.
  const Ptr<tolvane::TextInput>& input() const { return input_; }

  std::string keyboardType() const { return ""; }
  void setKeyboardType(const std::string&) {}  ///< there is one keyboard for all

  /// For the owner to keep with the field.
  bool inputMultiLineMode = false;
  int32_t inputMaxChars = 0;
  void setFinishInputCallback(runtime::Later<void()> callback) {
    finishInputCallback_ = std::move(callback);
  }

 private:
  // Needs the sprite to be on a stage; otherwise it does nothing.
  void openInput();

  // These three are made in the constructor and not replaced afterwards, which is why the
  // accessors use them without a check for null.
  Ptr<quorral::Image> image_;
  Ptr<ColorTextField> field_;
  Ptr<tolvane::TextInput> input_;
  runtime::Later<void()> finishInputCallback_;
};

}  // namespace vorel
