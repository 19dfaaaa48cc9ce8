#pragma once

#include "vorel/text/PartialBitmapFont.h"

namespace vorel {

/// The text field of the whole game. Texts may hold inline codes; a text such as "%common.ok" shows
/// the UI text of that name. Plain ASCII texts of one look share a font, any other text has one of
/// its own with just its characters.
class ColorTextField : public quorral::TextField {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  explicit ColorTextField(double width = 100, double height = 32, const std::string& text = "",
                          const std::string& fontName = "Verdana", double fontSize = 24,
                          uint32_t color = 0, bool bold = false);
  ~ColorTextField() override;
  void dispose() override;

  void setText(const std::string& text) override;
  /// The text as it is drawn, without inline codes.
  static std::string getPlainText(const std::string& text);

  /// The run-time font in use. A name from a layout is a hint, taken when such a font is there.
  const std::string& fontName() const { return format()->font(); }
  void setFontName(const std::string& name);
  double fontSize() const { return format()->size(); }
  void setFontSize(double size);
  /// Goes back to the size before auto-scale lowered it, which it does for good.
  void restoreFontSize();
  uint32_t color() const { return format()->color(); }
  void setColor(uint32_t color) { format()->setColor(color); }
  bool bold() const { return format()->bold(); }
  void setBold(bool bold);
  /// The design font; the text control maps it to the locale's.
  const std::string& basefont() const { return basefont_; }
  void setBasefont(const std::string& name);

  bool outline() const { return outline_; }
  void setOutline(bool outline) { changeFont(outline_, outline); }
  uint32_t outlineColor() const { return outlineColor_; }
  void setOutlineColor(uint32_t color) { changeFont(outlineColor_, color); }
  double outlineStrength() const { return outlineStrength_; }
  void setOutlineStrength(double strength);
  double outlineBlur() const { return outlineBlur_; }
  void setOutlineBlur(double blur);

  bool onelineMode() const { return onelineMode_; }
  void setOnelineMode(bool oneline);
  bool highQuality() const { return highQuality_; }
  void setHighQuality(bool highQuality);
  int32_t letterSpacing() const { return letterSpacing_; }
  void setLetterSpacing(int32_t spacing);
  bool ignoreHeadLinefeed() const { return ignoreHeadLinefeed_; }
  void setIgnoreHeadLinefeed(bool ignore) { ignoreHeadLinefeed_ = ignore; }

  /// How a font in the field's look is made.
  FontOptions fontOptions() const;
  /// Takes the text of another field, and its font.
  virtual void updateValuesFrom(const ColorTextField& from);
  /// Gives the field's own font back; it is made anew when the field is drawn again.
  void flush();
  /// Lays the text out now and not at the next drawing.
  void validate() { recomposeIfNeeded(); }

 protected:
  void composeText() override;
  /// The font that fits the text, made when there is none.
  Ptr<PartialBitmapFont> checkBitmapFont();
  /// After a text was laid out: the size may have been lowered.
  void noteFontSize(double before);

 private:
  template <class T>
  void changeFont(T& field, const T& value) {
    if (field == value) return;
    field = value;
    markFont();
  }
  void markFont();
  void markArrange();
  void disposeFont();
  Ptr<PartialBitmapFont> prepareFont(const std::string& plainText);
  std::string fontLook() const;

  std::string basefont_;
  Ptr<PartialBitmapFont> ownFont_;
  bool outline_ = false, onelineMode_ = false, highQuality_ = false, ignoreHeadLinefeed_ = false;
  uint32_t outlineColor_ = 0;
  double outlineStrength_ = 0;  ///< 0 takes one that suits the size
  double outlineBlur_ = 3.5;
  double fullSize_ = 0;  ///< before auto-scale lowered it; 0 when it hasn't
  int32_t letterSpacing_ = 0;
  bool needsFontUpdate_ = false, needsArrange_ = false;
};

}  // namespace vorel
