/*
 * Splits composing into a layout, made only when needed, and a drawing, made each time.
 * setRequiresRecomposition() asks for both, while requestDrawing() calls the base class directly
 * and so keeps the layout.
 */
#include "vorel/text/GlyphTextField.h"

namespace vorel {

const runtime::ClassInfo& GlyphTextField::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<GlyphTextField>("vorel.text.GlyphTextField", ColorTextField::classInfo());
  return info;
}

void GlyphTextField::dispose() {
  ColorTextField::dispose();
  forgetLayout();
}

void GlyphTextField::setText(const std::string& text) {
  forgetLayout();
  ColorTextField::setText(text);
  setRequiresRecomposition();
}

void GlyphTextField::setRequiresRecomposition() {
  needsLayout_ = true;
  ColorTextField::setRequiresRecomposition();
}

void GlyphTextField::forgetLayout() {
  glyphs_.clear();
  font_ = nullptr;
}

void GlyphTextField::composeText() {
  const bool isNew = needsLayout_ || !font_ || font_->isDisposed();
  if (isNew) {
    font_ = checkBitmapFont();
    // Read before the layout, because layoutText() gets the format itself and may change its size;
    // noteFontSize() then receives the original value.
    const double size = fontSize();
    glyphs_ = font_->layoutText(boxWidth_, boxHeight_, text(), *format(), options_, glyphSpeed(),
                                &lines_);
    noteFontSize(size);
  }
  drawGlyphs(isNew);
  needsLayout_ = false;
}

}  // namespace vorel
