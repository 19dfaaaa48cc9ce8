#include "platform/skeleton/Attachment.h"

#include "platform/skeleton/BoneFrame.h"

namespace skeleton {

RegionAttachment::RegionAttachment(std::string name, const AtlasRegion& region)
    : Attachment(AttachmentType::region, std::move(name)), region(region) {
  const TextureMap map(region);
  // The kept part lies within the whole drawing, from its left upper corner.
  const float left = region.offsetX / region.originalWidth;
  const float right = left + region.width / region.originalWidth;
  const float bottom = 1 - region.offsetY / region.originalHeight;
  const float top = bottom - region.height / region.originalHeight;
  const float places[8] = {left, bottom, left, top, right, top, right, bottom};
  for (int i = 0; i < 8; i += 2) {
    uvs[i] = map.u(places[i], places[i + 1]);
    uvs[i + 1] = map.v(places[i], places[i + 1]);
  }
}

void RegionAttachment::updateOffset() {
  // Only the kept part of the drawing is shown, at its place in the whole one.
  const float unitX = region.originalWidth > 0 ? width * scaleX / region.originalWidth : 0;
  const float unitY = region.originalHeight > 0 ? height * scaleY / region.originalHeight : 0;
  const float left = -width * scaleX / 2 + region.offsetX * unitX;
  const float bottom = -height * scaleY / 2 + region.offsetY * unitY;
  const float right = left + region.width * unitX, top = bottom + region.height * unitY;

  const float cosine = std::cos(rotation * RADIANS), sine = std::sin(rotation * RADIANS);
  const float places[8] = {left, bottom, left, top, right, top, right, bottom};
  for (int i = 0; i < 8; i += 2) {
    corners[i] = places[i] * cosine - places[i + 1] * sine + x;
    corners[i + 1] = places[i] * sine + places[i + 1] * cosine + y;
  }
}

}  // namespace skeleton
