#pragma once

#include "vorel/text/Glyph.h"

namespace vorel {

/// Where one glyph of a laid-out text stands.
struct CharLocationInfo {
  const Glyph* glyph = nullptr;  ///< owned by the font
  double x = 0, y = 0;           ///< of the glyph's room in the text field
  double scale = 1;
  uint32_t color = 0;      ///< 0xAARRGGBB; the alpha is not used
  int32_t idx = 0;         ///< in UTF-16 units of the text, inline codes included
  int32_t waitCount = 0;   ///< typing ticks of all the waits before it
  double typingSpeed = 0;  ///< glyphs a second; 0 for none of its own
  bool visible = true;
};

}  // namespace vorel
