/*
 * Shows a texture at once, or fetches and decodes one. setSource goes through show straight away;
 * for a text it also starts a request, whose answer is decoded and ends in show again. refresh
 * then scales the picture into the control and centres it.
 */
#include "platform/tolvane/controls/ImageLoader.h"

#include "platform/runtime/Bitmap.h"
#include "platform/runtime/Http.h"

namespace tolvane {

using quorral::Texture;

const runtime::ClassInfo& ImageLoader::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<ImageLoader>("tolvane.controls.ImageLoader", Control::classInfo())
          .property("source", &ImageLoader::source, &ImageLoader::setSource);
  return info;
}

ImageLoader::ImageLoader() : image_(addChild(std::make_shared<quorral::Image>())) {
  image_->setTouchable(false);
}

void ImageLoader::setSource(const Value& source) {
  source_ = source;
  // Two sources in quick succession get 1 and 2; the answer to 1 then finds request_ at 2 and is
  // dropped. This is tested before decoding and again after it, as the source may change in
  // between.
  const uint32_t request = ++request_;
  const auto isLate = [this, request] { return request != request_; };
  show(source.maybe<Texture>());
  if (!source.isText()) return;
  const auto onBitmap = [this, isLate](const Ptr<runtime::Bitmap>& bitmap) {
    if (bitmap && !isLate()) show(Texture::fromBitmap(bitmap));
  };
  runtime::http().get(source.asText(),
                      guard(this, [this, isLate, onBitmap](const runtime::HttpAnswer& answer) {
                        if (answer.ok() && !isLate())
                          runtime::Bitmap::decode(answer.body, guard(this, onBitmap));
                      }));
}

void ImageLoader::show(Ptr<Texture> texture) {
  image_->setTexture(texture);
  invalidate();
  if (texture) dispatchEventWith(Event::COMPLETE);
}

void ImageLoader::refresh() {
  const auto& texture = image_->texture();
  if (!texture || texture->width() <= 0 || texture->height() <= 0) return resize({});
  resize({texture->width(), texture->height()});
  // The smaller ratio wins: 200 by 100 in a control of 100 by 100 gets 0.5, becomes 100 by 50 and
  // sits at y 25.
  const double scale = std::min(size().width / texture->width(), size().height / texture->height());
  image_->readjustSize(texture->width() * scale, texture->height() * scale);
  image_->setX((size().width - texture->width() * scale) / 2);
  image_->setY((size().height - texture->height() * scale) / 2);
}

}  // namespace tolvane
