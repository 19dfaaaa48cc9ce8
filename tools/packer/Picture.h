#pragma once

#include "platform/runtime/Value.h"

namespace packer {

/// Pixels as cairo draws them: 0xAARRGGBB with premultiplied alpha.
struct Picture {
  int32_t width = 0;
  int32_t height = 0;
  double scale = 1;  ///< pixels for one unit of the drawing
  std::vector<uint32_t> pixels;

  Picture() = default;
  Picture(int32_t width, int32_t height)
      : width(width), height(height), pixels(static_cast<size_t>(width) * height) {}

  uint32_t& at(int32_t x, int32_t y) { return pixels[static_cast<size_t>(y) * width + x]; }
  uint32_t at(int32_t x, int32_t y) const { return pixels[static_cast<size_t>(y) * width + x]; }
};

/// Draws an SVG document at its own size, times the attribute data-scale of its root.
Picture drawSvg(const runtime::Bytes& document);

runtime::Bytes toPng(const Picture& picture);

}  // namespace packer
