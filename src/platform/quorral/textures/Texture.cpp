/*
 * Makes handles that map a picture in points onto pixels of a shared GpuTexture. fromBitmap() and
 * target() each make a new one, region() borrows its parent's, and empty() has none, which the
 * other methods test for. The matrix uv_ turns fractions of the content into texture coordinates
 * and is chained from parent to region. After a lost context restoreAll() drops the GL names, and
 * pictures come back when their names are next asked for.
 */
#include "platform/quorral/textures/Texture.h"

#include "platform/quorral/core/Display.h"
#include "platform/quorral/textures/GpuTexture.h"

namespace quorral {

std::function<void(const std::string&)> Texture::onError;

const runtime::ClassInfo& Texture::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<Texture>("quorral.textures.Texture", runtime::Object().classOf())
          .property("width", &Texture::width)
          .property("height", &Texture::height);
  return info;
}

Ptr<Texture> Texture::fromBitmap(Ptr<runtime::Bitmap> bitmap, double scale) {
  if (!bitmap) throw std::invalid_argument("a texture needs a bitmap");
  auto texture = std::make_shared<Texture>();
  texture->scale_ = scale;
  // Points are pixels divided by the scale, so 200 pixels at scale 2 are 100 points wide. The
  // sizes are read before the bitmap is moved away.
  texture->contentWidth_ = texture->frame_.width = bitmap->width() / scale;
  texture->contentHeight_ = texture->frame_.height = bitmap->height() / scale;
  texture->gpu_ = std::make_shared<GpuTexture>(std::move(bitmap));
  return texture;
}

Ptr<Texture> Texture::target(double width, double height, double scale) {
  // Pixels are rounded up so that nothing is cut off. The small subtraction keeps a product such
  // as 100.0000001 from becoming 101.
  const double pixelWidth = std::ceil(width * scale - 1e-6),
               pixelHeight = std::ceil(height * scale - 1e-6);
  // Written as a negation so that NaN, which fails each comparison, is turned down as well.
  if (!(pixelWidth >= 1 && pixelHeight >= 1))
    throw std::invalid_argument("an empty target for drawing");
  auto texture = std::make_shared<Texture>();
  texture->scale_ = scale;
  texture->contentWidth_ = texture->frame_.width = width;
  texture->contentHeight_ = texture->frame_.height = height;
  // The last column and row of pixels may reach beyond the size in points.
  texture->uv_.scale(width * scale / pixelWidth, height * scale / pixelHeight);
  texture->gpu_ = std::make_shared<GpuTexture>(static_cast<int32_t>(pixelWidth),
                                               static_cast<int32_t>(pixelHeight));
  return texture;
}

Ptr<Texture> Texture::region(Ptr<Texture> parent, const Rectangle& area, const Rectangle* frame,
                             bool rotated) {
  if (!parent) throw std::invalid_argument("a region needs a texture");
  auto texture = std::make_shared<Texture>();
  texture->gpu_ = parent->gpu_;
  texture->scale_ = parent->scale_;
  // A rotated region lies on its side in the parent: an area of 20 x 50 holds a picture of 50 x
  // 20.
  texture->contentWidth_ = rotated ? area.height : area.width;
  texture->contentHeight_ = rotated ? area.width : area.height;
  texture->frame_ =
      frame ? *frame : Rectangle{0, 0, texture->contentWidth_, texture->contentHeight_};
  // The turn maps (u, v) to (1 - v, u), so the picture's upper left corner is found at the area's
  // upper right one.
  const Matrix turned = rotated ? Matrix{0, 1, -1, 0, 1, 0} : Matrix();
  const double width = parent->contentWidth_, height = parent->contentHeight_;
  const Matrix place = {area.width / width, 0, 0, area.height / height, area.x / width,
                        area.y / height};
  // Read from left to right: turn inside the area, place the area in the parent, then go on to the
  // GPU's picture. Since the parent's own matrix is included, regions of regions work. For an area
  // at x 10 and 20 wide in a parent of 100, u runs from 0.1 to 0.3 of the parent.
  texture->uv_ = turned.then(place).then(parent->uv_);
  texture->parent_ = std::move(parent);
  return texture;
}

Ptr<Texture> Texture::empty(double width, double height) {
  auto texture = std::make_shared<Texture>();
  texture->contentWidth_ = texture->frame_.width = width;
  texture->contentHeight_ = texture->frame_.height = height;
  return texture;
}

// A frame that starts at -3 puts the content 3 points to the right inside it.
Rectangle Texture::content() const {
  return {-frame_.x, -frame_.y, contentWidth_, contentHeight_};
}

const Ptr<runtime::Bitmap>& Texture::bitmap() const {
  // A static null, because the method returns a reference and an empty texture has no member to
  // refer to.
  static const Ptr<runtime::Bitmap> none;
  return gpu_ ? gpu_->bitmap : none;
}

void Texture::refresh() {
  if (gpu_) refresh({0, 0, gpu_->width, gpu_->height});
}

void Texture::refresh(const runtime::PixelRect& area) {
  if (!gpu_ || !gpu_->bitmap) return;
  gpu_->refresh(area);
  if (Display* display = Display::ifCurrent()) display->setRequiresRedraw();
}

// Counts pictures, not handles: regions share one entry, and a bitmap that was not yet uploaded is
// left out.
int32_t Texture::liveCount() {
  const auto& all = GpuTexture::all();
  return static_cast<int32_t>(
      std::count_if(all.begin(), all.end(), [](const GpuTexture* one) { return one->isLive(); }));
}

std::string Texture::liveList() {
  std::string lines;
  for (const GpuTexture* texture : GpuTexture::all()) {
    if (!texture->isLive()) continue;
    lines += std::to_string(texture->width) + " x " + std::to_string(texture->height) +
             (texture->isTarget() ? " pixels, drawn\n" : " pixels\n");
  }
  return lines;
}

// Stored in the shared GpuTexture, so a region and its parent have one drawing between them and
// the last one set counts.
void Texture::setRestore(runtime::Later<void()> draw) {
  if (gpu_) gpu_->restore = std::move(draw);
}

void Texture::restoreAll() {
  // All names are forgotten before the first drawing runs, as a drawing may use other textures.
  // The drawings are copied out because they may make or drop textures, which would change the
  // registry during the walk.
  std::vector<runtime::Later<void()>> drawings;
  for (GpuTexture* texture : GpuTexture::all()) {
    texture->forget();
    if (texture->restore) drawings.push_back(texture->restore);
  }
  for (const auto& draw : drawings) draw();
}

}  // namespace quorral
