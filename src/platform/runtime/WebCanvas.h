#pragma once

#include <array>
#include <vector>

#include "platform/runtime/Faces.h"

namespace runtime {

/// A rectangle whose corners may be round, in pixels.
struct RoundBox {
  struct Radius {
    double x = 0, y = 0;
  };

  double left = 0, top = 0, right = 0, bottom = 0;
  std::array<Radius, 4> corners = {};  ///< clockwise from the top left

  bool isPlain() const;
  /// How much of the pixel at x, y it covers, from 0 to 1.
  double coverage(int32_t x, int32_t y) const;
};

/// The edges of a box, clockwise from the top.
struct BoxBorders {
  struct Side {
    double width = 0;
    uint32_t color = 0;     ///< 0xAARRGGBB
    double dashLength = 0;  ///< 0 for a whole line
  };
  std::array<Side, 4> sides;
};

/// Draws what web pages consist of onto a bitmap, inside the innermost of the clips.
class WebCanvas {
 public:
  explicit WebCanvas(Bitmap& target) : target_(target), clips_{target.bounds()} {}

  void pushClip(const PixelRect& clip);
  void popClip() { clips_.pop_back(); }

  void fill(const RoundBox& box, uint32_t color);
  void frame(const RoundBox& box, const BoxBorders& borders);
  void text(double x, double y, const std::string& text, const TextStyle& style);
  void picture(const Bitmap& picture, int32_t x, int32_t y);

 private:
  template <class Shape>
  void paint(const PixelRect& area, uint32_t color, Shape coverage);

  Bitmap& target_;
  std::vector<PixelRect> clips_;
};

/// The picture in another size: averaged when it shrinks, smoothed when it grows.
Ptr<Bitmap> scaled(const Bitmap& picture, int32_t width, int32_t height);

}  // namespace runtime
