#pragma once

#include "vorel/text/GlyphPage.h"

namespace vorel {

struct PaintedGlyph {
  Glyph glyph;  ///< its picture says where it lies in the drawing
  runtime::Bitmap drawing;
};

/// Draws a character (see TextCharacter) in white, so that texts can tint it, with its outline.
PaintedGlyph paintGlyph(const GlyphStyle& style, uint64_t key);

}  // namespace vorel
