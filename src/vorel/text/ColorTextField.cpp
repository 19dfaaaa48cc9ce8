/*
 * Draws text with bitmap fonts that are made at run time for the characters needed. Setters mostly
 * just mark what is out of date, needsArrange_ for the layout and needsFontUpdate_ for the font.
 * composeText() then has checkBitmapFont() find or make a font and lets that font lay out the text
 * and fill the meshes. Fonts for ASCII texts are shared by name, while one made for other text
 * belongs to the field, which gives it back in disposeFont().
 */
#include "vorel/text/ColorTextField.h"

#include "platform/runtime/Text.h"
#include "vorel/core/VorelGlobal.h"
#include "vorel/text/TextWalk.h"

namespace vorel {

namespace {

// Also the constructor's default; checkBitmapFont() takes it as a sign that a font has still to be
// chosen.
constexpr const char* NO_FONT_YET = "Verdana";
constexpr double ENDLESS = 100'000;  ///< the height of a box that grows with its text

// Looks at UTF-8 bytes, where each part of a wider character is 0x80 or more. Empty text counts as
// ASCII and so gets a shared font.
bool isAscii(const std::string& text) {
  return std::all_of(text.begin(), text.end(), [](unsigned char c) { return c < 0x80; });
}

}  // namespace

const runtime::ClassInfo& ColorTextField::classInfo() {
  using F = ColorTextField;
  using std::string;
  static const runtime::ClassInfo info =
      runtime::Describe<F>("vorel.text.ColorTextField", TextField::classInfo())
          .constructor<double>()
          .constructor<double, double>()
          .constructor<double, double, string>()
          .constructor<double, double, string, string>()
          .constructor<double, double, string, string, double>()
          .constructor<double, double, string, string, double, uint32_t>()
          .constructor<double, double, string, string, double, uint32_t, bool>()
          .property("fontName", &F::fontName, &F::setFontName)
          .property("fontSize", &F::fontSize, &F::setFontSize)
          .property("color", &F::color, &F::setColor)
          .property("bold", &F::bold, &F::setBold)
          .property("basefont", &F::basefont, &F::setBasefont)
          .property("outline", &F::outline, &F::setOutline)
          .property("outlineColor", &F::outlineColor, &F::setOutlineColor)
          .property("outlineStrength", &F::outlineStrength, &F::setOutlineStrength)
          .property("outlineBlur", &F::outlineBlur, &F::setOutlineBlur)
          .property("onelineMode", &F::onelineMode, &F::setOnelineMode)
          .property("highQuality", &F::highQuality, &F::setHighQuality)
          .property("letterSpacing", &F::letterSpacing, &F::setLetterSpacing)
          .property("ignoreHeadLinefeed", &F::ignoreHeadLinefeed, &F::setIgnoreHeadLinefeed);
  return info;
}

ColorTextField::ColorTextField(double width, double height, const std::string& text,
                               const std::string& fontName, double fontSize, uint32_t color,
                               bool bold)
    : TextField(width, height, "",
                std::make_shared<quorral::TextFormat>(fontName, fontSize, color)),
      basefont_(ApplicationContext::getFontName("capie")) {
  format()->setBold(bold);
  setTouchable(VorelGlobal::isBuilderMode());
  // The base got an empty text, so the real one passes through the lookup of UI texts here.
  ColorTextField::setText(text);
}

ColorTextField::~ColorTextField() {
  disposeFont();
}

void ColorTextField::dispose() {
  TextField::dispose();
  disposeFont();
}

void ColorTextField::setText(const std::string& text) {
  // A lone "%" is plain text. A key that isn't found is shown as it stands, and text() returns
  // what is shown, not the key.
  const bool isKey = text.size() > 1 && text[0] == '%';
  const std::string* found = isKey ? VorelGlobal::getUIText(text) : nullptr;
  const std::string& shown = found ? *found : text;
  if (shown != this->text()) needsArrange_ = true;
  TextField::setText(shown);
}

// Walks the text with the control's state reset, so it must not be called in the middle of another
// walk that relies on that state.
std::string ColorTextField::getPlainText(const std::string& text) {
  ApplicationContext::initCode();
  const std::u16string units = runtime::toUtf16(ApplicationContext::replaceText(text));
  std::u16string plain;
  std::vector<std::string> open;
  walkText(
      units,
      [&](std::u16string_view content) {
        const std::string code = runtime::toUtf8(content);
        const bool isTaken = ApplicationContext::setCode(code);
        if (!code.empty()) {
          open.push_back(code);
        } else if (!isTaken && !open.empty()) {
          ApplicationContext::unsetCode(open.back());
          open.pop_back();
        }
      },
      [&](size_t i) {
        plain += units[i];
        return i + 1;
      });
  return runtime::toUtf8(plain);
}

void ColorTextField::setFontName(const std::string& name) {
  if (name == fontName()) return;
  disposeFont();
  format()->setFont(name);
  needsArrange_ = true;
  // Lets checkBitmapFont() look up the given name instead of making a new font.
  needsFontUpdate_ = false;
}

void ColorTextField::setFontSize(double size) {
  format()->setSize(size);
  fullSize_ = 0;
  // Replaces a strength set earlier: size 24 gives 4.32. To keep a strength of its own, a caller
  // sets it after the size.
  outlineStrength_ = size * 0.18;
  needsFontUpdate_ = needsArrange_ = true;
}

void ColorTextField::restoreFontSize() {
  if (fullSize_ > 0) format()->setSize(std::exchange(fullSize_, 0));
}

void ColorTextField::noteFontSize(double before) {
  // Keeps the first size only: when 24 is lowered to 18 and later to 14, restoreFontSize() still
  // goes back to 24.
  if (fullSize_ == 0 && format()->size() < before) fullSize_ = before;
}

void ColorTextField::setBold(bool bold) {
  format()->setBold(bold);
  needsFontUpdate_ = needsArrange_ = true;
}

void ColorTextField::setBasefont(const std::string& name) {
  changeFont(basefont_, ApplicationContext::getFontName(name));
}

void ColorTextField::setOutlineStrength(double strength) {
  changeFont(outlineStrength_, std::min(strength, 255.0));
}

void ColorTextField::setOutlineBlur(double blur) {
  changeFont(outlineBlur_, std::min(blur, 255.0));
}

void ColorTextField::setOnelineMode(bool oneline) {
  onelineMode_ = oneline;
  markArrange();
}

void ColorTextField::setHighQuality(bool highQuality) {
  highQuality_ = highQuality;
  markArrange();
}

void ColorTextField::setLetterSpacing(int32_t spacing) {
  letterSpacing_ = spacing;
  markArrange();
}

void ColorTextField::markArrange() {
  needsArrange_ = true;
  setRequiresRecomposition();
}

void ColorTextField::markFont() {
  needsFontUpdate_ = true;
  markArrange();
}

void ColorTextField::updateValuesFrom(const ColorTextField& from) {
  // With equal texts the font isn't taken over either.
  if (text() == from.text()) return;
  format()->setFont(from.fontName());
  setText(from.text());
}

void ColorTextField::flush() {
  disposeFont();
  markFont();
}

void ColorTextField::disposeFont() {
  // Shared fonts are never put in ownFont_, so they stay registered for other fields. Clearing the
  // pointer lets dispose() and the destructor both come here.
  if (ownFont_) PartialBitmapFont::unregisterBitmapFont(*ownFont_, true);
  ownFont_ = nullptr;
}

void ColorTextField::composeText() {
  const auto font = checkBitmapFont();
  const bool grows = autoSize() == "vertical" || autoSize() == "bothDirections";
  const double size = fontSize();
  // A copy, since the alignment changes below and auto-scale may lower the size. Only the size is
  // written back.
  const auto boxFormat = format()->clone();
  // In a box of endless height, centered text would start near 50,000.
  if (grows) boxFormat->setVerticalAlign("top");
  font->applyMeshes(*meshes(), font->layoutText(boxWidth_, grows ? ENDLESS : boxHeight_, text(),
                                                *boxFormat, options_, 0, &lines_));
  format()->setSize(boxFormat->size());
  noteFontSize(size);
  if (grows) boxHeight_ = lines_.bottom();
}

Ptr<PartialBitmapFont> ColorTextField::checkBitmapFont() {
  const std::string plain = getPlainText(text());
  const bool isOwn = ownFont_ && fontName() == ownFont_->name();
  // A field's own font has just the characters of the text it was made for, so a change gives it
  // up. Clearing the name also unregisters it.
  if ((needsArrange_ && (isOwn || fontName() == NO_FONT_YET)) ||
      (needsFontUpdate_ && !isAscii(plain))) {
    setFontName("");
  }
  auto font = needsFontUpdate_ ? nullptr : PartialBitmapFont::find(fontName());
  // A font found by name is still replaced when it lacks a character of the text.
  if (!font || !font->holds(plain)) font = prepareFont(plain);
  // Cleared last, because setFontName(), called on the way, marks the layout again.
  needsFontUpdate_ = needsArrange_ = false;
  // Set before each layout, as another field with other settings may have used the same font
  // since.
  font->setOnelineMode(onelineMode_);
  font->setLetterSpacing(letterSpacing_);
  return font;
}

Ptr<PartialBitmapFont> ColorTextField::prepareFont(const std::string& plainText) {
  static int32_t lastNumber = 0;
  disposeFont();
  FontOptions options = fontOptions();
  const bool isShared = isAscii(plainText);
  // For "capie" this is "capie_ascii_p" or "capie_p", followed by the look. A font of the field's
  // own also gets a number from a counter that all fields share, so its name isn't used twice.
  std::string name = basefont_ + (isShared ? "_ascii_p" : "_p") + fontLook();
  if (isShared) {
    setFontName(name);
    if (auto font = PartialBitmapFont::find(name)) return font;
    // The shared name doesn't tell the quality, so all fields that use it get the same one.
    options.highQuality = false;
  } else {
    name += "_" + runtime::toText(++lastNumber);
    options.charSet = plainText;
  }
  auto font = PartialBitmapFont::createFont(basefont_, runtime::toInt(fontSize()), options);
  font->setIgnoreHeadLinefeed(ignoreHeadLinefeed_);
  font->setName(name);
  registerCompositor(font, name);
  format()->setFont(name);
  if (!isShared) ownFont_ = font;
  return font;
}

FontOptions ColorTextField::fontOptions() const {
  return {.bold = bold(),
          .outline = outline_,
          .outlineColor = outlineColor_,
          .outlineStrength = outlineStrength_,
          .outlineBlur = outlineBlur_,
          .highQuality = highQuality_};
}

/// What tells the fonts of one design apart.
std::string ColorTextField::fontLook() const {
  std::string look = runtime::toText(fontSize());
  if (bold()) look += "_b";
  if (outline_) {
    // Folds the outline into one number: color 0, strength 4 and blur 3 give 0 + 1020 + 3, so
    // "_o1023".
    const double sum = outlineColor_ + outlineStrength_ * 255 + outlineBlur_;
    look += "_o" + runtime::toText(std::abs(runtime::toInt(sum)));
  }
  return look;
}

}  // namespace vorel
