#pragma once

#include "platform/runtime/Bitmap.h"

namespace yolkmote::server {

struct Disc {
  double x, y, radius;
  uint32_t color;
};

/// A profile picture of 96 by 96 pixels, as PNG: the discs, one over the other, on a plain ground.
runtime::Bytes discPicture(uint32_t ground, std::initializer_list<Disc> discs);

}  // namespace yolkmote::server
