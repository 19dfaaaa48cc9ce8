#pragma once

#include "platform/quorral/geom/Geometry.h"
#include "platform/runtime/Bitmap.h"

namespace phone {

/// What a simulated camera sees: a slowly swaying cut of a larger drawing. Like a real sensor it
/// lies on its side, the back one to the left and the front one to the right.
class Lens {
 public:
  static constexpr int32_t WIDTH = 1280, HEIGHT = 720, STILL_WIDTH = 1920, STILL_HEIGHT = 1080;

  explicit Lens(bool isFront);

  /// How far the scene has moved on the upright picture, in rates of it.
  static quorral::Point sway();
  bool isFront() const { return isFront_; }
  void drawFrame(runtime::Bitmap& frame) const;
  /// Red, green, blue and alpha of each pixel; `asOnScreen`, it is upright.
  runtime::Bytes still(bool asOnScreen) const;

 private:
  /// The pixel of the drawing at a place of the sensor's whole field, in pixels of a still.
  const uint8_t* seenAt(int32_t u, int32_t v) const;

  const bool isFront_;
  runtime::Ptr<runtime::Bitmap> drawing_;
  runtime::Bitmap field_;  ///< all that frames are cut from
};

}  // namespace phone
