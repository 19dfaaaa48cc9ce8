/*
 * Masks an image with a canvas on which setup() draws one polygon for each slice, so several
 * separate parts of the circle can show at once.
 */
#include "vorel/display/CircleImage.h"

#include "vorel/display/PieSlice.h"

namespace vorel {

const runtime::ClassInfo& CircleImage::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<CircleImage>("vorel.display.CircleImage", Image::classInfo())
          .constructor<Ptr<Texture>>()
          .property("sides", &CircleImage::sides, &CircleImage::setSides);
  return info;
}

CircleImage::CircleImage(Ptr<Texture> texture)
    : Image(std::move(texture)), slices_(std::make_shared<quorral::Canvas>()) {
  setMask(slices_);
}

// The center and the number of sides are read here: a later init() or setSides() shows only after
// the next setup().
void CircleImage::setup(const std::vector<Slice>& slices) {
  slices_->clear();
  for (const Slice& slice : slices) {
    slices_->drawPolygon(pieSlice(center_, quadWidth() / 2, sides_, slice.start, slice.finish));
  }
}

}  // namespace vorel
