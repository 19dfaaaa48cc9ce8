/*
 * Draws parts of the display tree into bitmaps and textures and keeps objects marked dynamic apart
 * from them. findLive() walks the tree and records each such object with its visibility, the
 * opacity above it and the matrix of its parent. A snapshot leaves the recorded objects out, and
 * renderDrawCache() later draws them over the cached picture from those records.
 * convertToTexture() uses the same walk but moves the objects into a new sprite. Drawing goes
 * through Display::current(), so a display has to exist.
 */
#include "engine/ImageUtil.h"

#include "platform/quorral/core/Display.h"
#include "platform/runtime/Bitmap.h"

namespace yolkmote {

using quorral::Display;
using quorral::DisplayObject;
using quorral::DisplayObjectContainer;
using runtime::always;

namespace {

/// Adds the live objects below `from`, without looking into them.
void findLive(const DisplayObject& root, const DisplayObjectContainer& from, double alpha,
              ImageUtil::LiveObjects& found) {
  // `alpha` is the product of the containers passed on the way down, without the root's or the
  // object's own: a container at 0.5 inside one at 0.8 gives 0.4.
  for (const auto& child : from.children()) {
    if (child->dynamic()) {
      // The matrix leads from the parent to the root, so the object's own placement is not part of
      // it and may still change after the snapshot.
      found.push_back({child, child->visible(), alpha, from.getTransformationMatrix(&root)});
    } else if (const auto* container = dynamic_cast<const DisplayObjectContainer*>(child.get())) {
      findLive(root, *container, alpha * child->alpha(), found);
    }
  }
}

// The drawing only needs to know which objects to skip, not where they stand.
std::vector<Ptr<DisplayObject>> objectsOf(const ImageUtil::LiveObjects& records) {
  std::vector<Ptr<DisplayObject>> objects;
  for (const auto& record : records) objects.push_back(record.object);
  return objects;
}

}  // namespace

Ptr<runtime::Bitmap> ImageUtil::copyAsBitmapData(DisplayObject& object) {
  return Display::current().drawToBitmap(object, object.getBounds(&object),
                                         Display::current().pixelsPerPoint());
}

Ptr<runtime::Bitmap> ImageUtil::convertToBitmapData(DisplayObject& object,
                                                    LiveObjects* liveObjects) {
  LiveObjects found;
  // Only a container can have live objects below it; anything else is drawn whole.
  if (const auto* container = dynamic_cast<DisplayObjectContainer*>(&object)) {
    findLive(object, *container, 1, found);
  }
  const auto bitmap = Display::current().drawToBitmap(
      object, object.getBounds(&object), Display::current().pixelsPerPoint(), objectsOf(found));
  // Appends, so one list can collect the live objects of several snapshots.
  if (liveObjects) liveObjects->insert(liveObjects->end(), found.begin(), found.end());
  return bitmap;
}

void ImageUtil::renderDrawCache(quorral::Painter& painter, double alpha, quorral::Image& cache,
                                const LiveObjects& liveObjects) {
  cache.render(painter);
  for (const auto& record : liveObjects) {
    // One that was taken out since then has no parent any more.
    if (!record.object->parent() || !record.object->hasVisibleArea()) continue;
    // A record at 0.4 drawn with an `alpha` of 0.5 comes out at 0.2. Each push needs its pop, or
    // the next object would inherit this state.
    painter.pushState(record.matrix, record.alpha * alpha, "auto");
    painter.drawObject(*record.object);
    painter.popState();
  }
}

namespace {
// Shared by the first drawing and by the restoring of a texture, so both give the same picture.
// Objects without a visible area are skipped.
void drawInto(quorral::Texture& texture, const std::vector<Ptr<DisplayObject>>& objects) {
  auto& painter = Display::current().painter();
  painter.beginTarget(texture, {0, 0, texture.width(), texture.height()});
  for (const auto& object : objects) {
    if (object->hasVisibleArea()) painter.drawObject(*object);
  }
  painter.endTarget();
}
}  // namespace

Ptr<quorral::Texture> ImageUtil::renderToTexture(double width, double height,
                                                 const std::vector<Ptr<DisplayObject>>& objects) {
  const auto texture = quorral::Texture::target(width, height, Display::current().pixelsPerPoint());
  drawInto(*texture, objects);
  return texture;
}

// A width or height of zero or less takes that of the stage.
Ptr<quorral::Sprite> ImageUtil::convertToTexture(const Ptr<quorral::Sprite>& sprite, double width,
                                                 double height) {
  const auto& stage = Display::current().stage();
  LiveObjects found;
  findLive(*sprite, *sprite, 1, found);
  // Hidden so that the picture is drawn without them; the records already hold the visibility to
  // return to.
  for (const auto& record : found) record.object->setVisible(false);
  const auto texture = renderToTexture(width > 0 ? width : stage.stageWidth(),
                                       height > 0 ? height : stage.stageHeight(), {sprite});
  // The texture must not keep itself.
  texture->setRestore(always([texture = runtime::Weak<quorral::Texture>(texture), sprite] {
    // The closure holds the sprite strongly, which keeps the source of the picture alive for
    // redrawing. If the texture is gone, there is nothing to do.
    if (const auto living = texture.lock()) drawInto(*living, {sprite});
  }));
  const auto picture = std::make_shared<quorral::Sprite>();
  picture->addChild(std::make_shared<quorral::Image>(texture));
  for (const auto& record : found) {
    // The position must be read while the object is still in its old parent, because the move
    // below changes what its coordinates refer to.
    const quorral::Point place = record.object->localToGlobal({0, 0});
    record.object->setVisible(record.wasVisible);
    picture->addChild(record.object);
    record.object->setX(place.x);
    record.object->setY(place.y);
  }
  return picture;
}

// Works on a copy, so the source stays as it is. The inner glow has to come first: the outer one
// then surrounds the shape together with its rim.
Ptr<runtime::Bitmap> ImageUtil::makeOutlineFilterBitmapData(const runtime::Bitmap& source,
                                                            uint32_t outColor, double outAlpha,
                                                            double outWidth, double outStrength,
                                                            uint32_t inColor, double inAlpha,
                                                            double inWidth, double inStrength) {
  const auto result = std::make_shared<runtime::Bitmap>(source);
  const runtime::PixelRect all{0, 0, source.width(), source.height()};
  result->glow(all, {inColor, inAlpha, inWidth, inWidth, inStrength});
  result->glow(all, {outColor, outAlpha, outWidth, outWidth, outStrength});
  return result;
}

}  // namespace yolkmote
