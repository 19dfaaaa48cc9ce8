#pragma once

#include "platform/quorral/display/Image.h"
#include "platform/quorral/display/Sprite.h"
#include "platform/runtime/Bitmap.h"

namespace yolkmote {

using runtime::Ptr;

class BaseScene;

/// Waits under the loading overlay for the phone to take or save a photo. After ten seconds the
/// player is told that it has failed, and what is guarded by the wait is dropped.
class PhotoWait {
 public:
  explicit PhotoWait(const BaseScene& screen) : screen_(screen) {}

  void begin(const std::string& failureKey);
  /// Answers whether anything may follow: a screen that is being switched away lives on through the
  /// fade, but what it opened then would stand over the next one.
  bool end();
  const runtime::Life& life() const { return *life_; }  ///< between the two

 private:
  const BaseScene& screen_;
  std::optional<runtime::Life> life_;
};

/// A still as an image that stands upright from 0, 0, as the live picture does.
Ptr<quorral::Image> uprightImage(const Ptr<runtime::Bitmap>& still, int32_t rotation, bool facing);

/// An opaque picture of the size of `ground`, with the children of `layer` over it in their order.
/// For the picture alone each stands where `placeOf` says and is `scale` times as large; one
/// without a place is left out.
Ptr<runtime::Bitmap> composePhoto(
    const Ptr<quorral::Image>& ground, quorral::Sprite& layer, double scale,
    const std::function<std::optional<quorral::Point>(const quorral::DisplayObject&)>& placeOf);

}  // namespace yolkmote
