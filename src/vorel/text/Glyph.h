#pragma once

#include "platform/runtime/Bitmap.h"

namespace vorel {

/// A character of a font: the room that it takes, and its picture. In pixels at the font's size.
struct Glyph {
  uint64_t key = 0;  ///< see TextCharacter
  int32_t advance = 0;
  int32_t left = 0, top = 0;   ///< of the picture, from the pen and the top of the line
  runtime::PixelRect picture;  ///< on the font's atlas page; empty for a space
};

}  // namespace vorel
