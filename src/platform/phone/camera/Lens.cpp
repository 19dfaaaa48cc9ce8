/*
 * Makes the pictures of the simulated camera from a drawing that stands upright, while the sensor
 * lies on its side. The constructor samples the drawing once into field_ at the size of frames, so
 * drawFrame just copies rows from it; still goes back to the drawing for its finer pixels. Both
 * take the part given by cut(), which follows sway(), a function of time alone that lenses and
 * recognizer share.
 */
#include "platform/phone/camera/Lens.h"

#include <cmath>
#include <cstring>

#include "platform/runtime/Clock.h"
#include "platform/runtime/Files.h"

namespace phone {

namespace {

// Must exceed the sway, or a cut would leave the field: it moves by at most 10 pixels along u
// (0.008 * 1280) and 18 along v (0.025 * 720).
constexpr int32_t MARGIN_U = 60, MARGIN_V = 40;  ///< around a frame

constexpr int32_t inStill(int32_t framePixels) {
  return framePixels * Lens::STILL_WIDTH / Lens::WIDTH;
}

runtime::PixelRect cut() {
  const quorral::Point sway = Lens::sway();
  // The axes are exchanged because u runs along the upright picture's height.
  return {MARGIN_U - static_cast<int32_t>(std::lround(sway.y * Lens::WIDTH)),
          MARGIN_V + static_cast<int32_t>(std::lround(sway.x * Lens::HEIGHT)), Lens::WIDTH,
          Lens::HEIGHT};
}

}  // namespace

Lens::Lens(bool isFront)
    : isFront_(isFront), field_(WIDTH + 2 * MARGIN_U, HEIGHT + 2 * MARGIN_V, false) {
  const auto file = runtime::folders().package.read(isFront ? "phone/face.png" : "phone/table.png");
  if (file) drawing_ = runtime::Bitmap::decodeNow(*file);
  // seenAt checks no bounds and relies on this size: the field of 1400 x 800 needs a drawing 1200
  // wide and 2100 high.
  if (!drawing_ || drawing_->width() != inStill(field_.height()) ||
      drawing_->height() != inStill(field_.width()))
    throw runtime::FileError("the camera has no drawing of its size");
  uint8_t* to = field_.data();
  for (int32_t v = 0; v < field_.height(); ++v) {
    for (int32_t u = 0; u < field_.width(); ++u, to += 4)
      std::memcpy(to, seenAt(inStill(u), inStill(v)), 4);
  }
}

quorral::Point Lens::sway() {
  const double seconds = runtime::getTimer() / 1000.0;
  return {0.025 * std::sin(0.9 * seconds), 0.008 * std::sin(0.6 * seconds)};
}

const uint8_t* Lens::seenAt(int32_t u, int32_t v) const {
  const int32_t width = drawing_->width();
  // Place 0, 0 is the drawing's upper right corner for the back lens and its lower left one for
  // the front lens.
  const int32_t x = isFront_ ? v : width - 1 - v, y = isFront_ ? drawing_->height() - 1 - u : u;
  return drawing_->data() + (y * width + x) * 4;
}

void Lens::drawFrame(runtime::Bitmap& frame) const {
  // A frame of another size is left as it was.
  if (frame.width() != WIDTH || frame.height() != HEIGHT) return;
  const runtime::PixelRect area = cut();
  for (int32_t v = 0; v < HEIGHT; ++v) {
    std::memcpy(frame.data() + v * WIDTH * 4,
                field_.data() + ((area.y + v) * field_.width() + area.x) * 4, WIDTH * 4);
  }
}

runtime::Bytes Lens::still(bool asOnScreen) const {
  runtime::Bytes pixels(STILL_WIDTH * STILL_HEIGHT * 4);
  uint8_t* const to = pixels.data();
  const runtime::PixelRect area = cut();
  for (int32_t v = 0; v < STILL_HEIGHT; ++v) {
    for (int32_t u = 0; u < STILL_WIDTH; ++u) {
      const int32_t row = isFront_ ? STILL_WIDTH - 1 - u : u;
      // Upright, a row has 1080 pixels: the back lens's place 0, 0 goes to column 1079 of row 0.
      const int32_t place =
          asOnScreen ? row * STILL_HEIGHT + STILL_HEIGHT - 1 - v : v * STILL_WIDTH + u;
      std::memcpy(to + place * 4, seenAt(inStill(area.x) + u, inStill(area.y) + v), 4);
    }
  }
  return pixels;
}

}  // namespace phone
