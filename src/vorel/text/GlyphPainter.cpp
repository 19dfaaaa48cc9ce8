/*
 * Paints one character into a bitmap of its own and works out how a text has to place it. The
 * character is measured in the style's face, then in the default face, then with fallback, until
 * it has a height, and it is drawn with the settings that were reached. The picture is cut down to
 * the ink, and its offsets are counted from the pen instead of the bitmap's corner.
 */
#include "vorel/text/GlyphPainter.h"

#include "vorel/text/PartialBitmapFont.h"
#include "vorel/text/TextWalk.h"

namespace vorel {

namespace {

using runtime::FaceMetrics;
using runtime::PixelRect;
using runtime::TextSize;
using runtime::TextStyle;

constexpr const char* REFERENCE_FACE = "verdana_embed";

/// The room that an outline adds to a glyph.
int32_t outlinePadding(const GlyphStyle& style) {
  if (!style.outline) return 0;
  const double blur = style.outline->blurX;
  // A blur of 4 gives the larger of 5 and 7, a blur of 20 the larger of 24 and 23.
  return std::max(static_cast<int32_t>(blur * 1.2 + 0.5), static_cast<int32_t>(blur + 3));
}

/// By how many pixels a face's glyphs stand too high beside those of the reference face.
int32_t heightCorrection(const std::string& face, double size) {
  const FaceMetrics own = runtime::faces::metrics(face, size),
                    reference = runtime::faces::metrics(REFERENCE_FACE, size);
  // Adding 0.99 before the cut rounds small excesses up: a sum of 0.2 becomes 1, one of -0.5
  // becomes 0.
  return static_cast<int32_t>(own.emTop - reference.emTop + 0.99 + own.strikethrough -
                              reference.strikethrough + own.emHeight - reference.emHeight);
}

}  // namespace

PaintedGlyph paintGlyph(const GlyphStyle& style, uint64_t key) {
  const std::string character = characterText(key);
  TextStyle text{
      .face = style.face,
      .size = static_cast<double>(style.size),
      .bold = style.bold,
      .antiAlias = style.highQuality ? runtime::AntiAlias::Advanced : runtime::AntiAlias::Normal,
      .fallback = !PartialBitmapFont::useEmbed};
  TextSize room = runtime::faces::measure(character, text);
  if (room.height == 0 && !style.defaultFace.empty()) {
    text.face = style.defaultFace;
    room = runtime::faces::measure(character, text);
  }
  if (room.height == 0) {
    text.fallback = true;
    room = runtime::faces::measure(character, text);
  }

  const int32_t padding = outlinePadding(style);
  // Accents and outlines reach beyond the em box.
  const int32_t border = style.size / 2 + padding + 2;
  // The border counts twice, once for each side: size 24 with padding 7 gives 12 + 7 + 2 = 21
  // pixels on each.
  PaintedGlyph painted{
      .drawing = runtime::Bitmap(static_cast<int32_t>(std::ceil(room.width)) + 2 * border,
                                 static_cast<int32_t>(std::ceil(room.height)) + 2 * border)};
  runtime::faces::draw(painted.drawing, border, border, character, text);
  // Has to come before inkBox(), so that the ink includes the glow.
  if (style.outline) painted.drawing.glow(painted.drawing.bounds(), *style.outline);

  Glyph& glyph = painted.glyph;
  glyph.key = key;
  // Taken from the measured width, not the ink, so that a space moves the pen too. A width of 10.4
  // with padding 7 gives 17.
  glyph.advance = std::max(2, static_cast<int32_t>(std::lround(room.width)) + padding);
  const PixelRect ink = painted.drawing.inkBox();
  if (ink.empty()) return painted;

  // One pixel around the ink keeps its edge smooth where the glyph is scaled.
  glyph.picture = {ink.x - 1, ink.y - 1, ink.width + 2, ink.height + 2};
  // The text was drawn at the border, which is taken off again: 20 - 21 + 4 = 3 with an outline.
  glyph.left = glyph.picture.x - border + (style.outline ? 4 : 0);
  glyph.top = glyph.picture.y - border;
  // Asks about the face that was drawn with, which may be the default one by now.
  if (ApplicationContext::isNeedCheckPositionFont(text.face))
    glyph.top += heightCorrection(text.face, style.size);
  return painted;
}

}  // namespace vorel
