#pragma once

#include "platform/quorral/display/Sprite.h"
#include "vorel/core/Services.h"

namespace yolkmote {

using runtime::Ptr;

/// Pictures of parts of the display tree, at the resolution of the screen. Live objects, which are
/// marked dynamic, are left out of the snapshots that say so and are drawn on top of them instead.
class ImageUtil {
 public:
  using LiveObjects = std::vector<vorel::DrawCacheObject>;

  /// Without the live objects, which are added to the list when one is given.
  static Ptr<runtime::Bitmap> convertToBitmapData(quorral::DisplayObject& object,
                                                  LiveObjects* liveObjects = nullptr);
  /// Draws such a snapshot in the painter's state, and those live objects that are visible now.
  static void renderDrawCache(quorral::Painter& painter, double alpha, quorral::Image& cache,
                              const LiveObjects& liveObjects);
  /// Everything that the object draws.
  static Ptr<runtime::Bitmap> copyAsBitmapData(quorral::DisplayObject& object);

  /// A sprite with a picture of the object as it stands, and its live objects moved on top.
  static Ptr<quorral::Sprite> convertToTexture(const Ptr<quorral::Sprite>& sprite, double width = 0,
                                               double height = 0);
  /// The objects drawn one over the other, each where it stands.
  static Ptr<quorral::Texture> renderToTexture(
      double width, double height, const std::vector<Ptr<quorral::DisplayObject>>& objects);
  /// A copy with a thick inner rim and a coloured one around it.
  static Ptr<runtime::Bitmap> makeOutlineFilterBitmapData(const runtime::Bitmap& source,
                                                          uint32_t outColor, double outAlpha,
                                                          double outWidth, double outStrength,
                                                          uint32_t inColor = 0xFFFFFF,
                                                          double inAlpha = 1, double inWidth = 8,
                                                          double inStrength = 10);
};

}  // namespace yolkmote
