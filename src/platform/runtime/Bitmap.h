#pragma once

#include <cstdint>

#include "platform/runtime/Later.h"
#include "platform/runtime/Value.h"

namespace runtime {

struct PixelRect {
  int32_t x = 0, y = 0, width = 0, height = 0;

  bool empty() const { return width <= 0 || height <= 0; }
  bool operator==(const PixelRect&) const = default;
};

/// A glow around the shape, drawn behind it. A blur is the width of the box, in pixels, over which
/// the shape is spread; the strength multiplies what the spreading leaves.
struct Glow {
  uint32_t color = 0;  ///< 0xRRGGBB
  double alpha = 1;
  double blurX = 0, blurY = 0;
  double strength = 1;
};

/// How much of a colour each pixel takes, 0 to 255, as a rasteriser gives it.
struct Coverage {
  const uint8_t* data = nullptr;
  int32_t width = 0, height = 0;
  int32_t stride = 0;  ///< bytes from one row to the next
};

/// A picture in memory, 32 bits a pixel, shared by Ptr<Bitmap>.
///
/// The pixels lie as OpenGL ES takes them (GL_RGBA, GL_UNSIGNED_BYTE): rows from the top, without
/// padding, four bytes red, green, blue, alpha, the colours multiplied by alpha. Colours go in and
/// out as 0xAARRGGBB and not multiplied, as in PNG files; a translucent pixel may thus come back
/// with its colour rounded, and a fully transparent one comes back as 0.
class Bitmap : public Object {
 public:
  static constexpr int32_t MAX_SIDE = 8192;
  static constexpr int32_t MAX_PIXELS = 1 << 24;

  /// Without alpha, every pixel stays opaque whatever is drawn. Throws std::invalid_argument for a
  /// side below 1 and for a size beyond the limits.
  Bitmap(int32_t width, int32_t height, bool hasAlpha = true, uint32_t color = 0);

  int32_t width() const { return width_; }
  int32_t height() const { return height_; }
  bool hasAlpha() const { return hasAlpha_; }
  PixelRect bounds() const { return {0, 0, width_, height_}; }

  const uint8_t* data() const { return pixels_.data(); }
  uint8_t* data() { return pixels_.data(); }
  size_t size() const { return pixels_.size(); }

  /// 0 outside the picture.
  uint32_t pixel(int32_t x, int32_t y) const;
  /// Ignored outside the picture.
  void setPixel(int32_t x, int32_t y, uint32_t color);

  void fill(uint32_t color) { fill(bounds(), color); }
  /// Replaces the area, without blending.
  void fill(PixelRect area, uint32_t color);

  /// Copies an area of the source so that its corner comes to x, y. What lies outside either
  /// picture is left out; the source may be this picture. `copy` replaces the pixels with their
  /// alpha, `blend` draws over them.
  void copy(const Bitmap& source, PixelRect area, int32_t x, int32_t y);
  void blend(const Bitmap& source, PixelRect area, int32_t x, int32_t y);

  /// Draws a colour over the picture where the coverage says, its corner at x, y.
  void paint(const Coverage& coverage, int32_t x, int32_t y, uint32_t color);

  /// The smallest area that holds every pixel that is not fully transparent; empty if there is
  /// none.
  PixelRect inkBox() const;

  /// Applies the glow to an area, which neither sees nor touches what lies around it.
  void glow(PixelRect area, const Glow& glow);

  Bytes encodePng() const;

  /// Decodes a PNG or JPEG file. The answer comes from runDeferred(); null for undecodable bytes.
  static void decode(const Bytes& bytes, Later<void(Ptr<Bitmap>)> done);
  /// The same at once; throws DataError for undecodable bytes.
  static Ptr<Bitmap> decodeNow(const Bytes& bytes);

 private:
  PixelRect clip(const PixelRect& area) const;
  template <class Row>
  void transfer(const Bitmap& source, PixelRect area, int32_t x, int32_t y, Row row);
  size_t index(int32_t x, int32_t y) const { return (static_cast<size_t>(y) * width_ + x) * 4; }
  uint8_t* at(int32_t x, int32_t y) { return &pixels_[index(x, y)]; }
  const uint8_t* at(int32_t x, int32_t y) const { return &pixels_[index(x, y)]; }

  int32_t width_, height_;
  bool hasAlpha_;
  Bytes pixels_;
};

}  // namespace runtime
