/*
 * Creates the GL objects of a picture at first use and keeps them in step with its bitmap.
 * refresh() merely notes which area changed; name() later creates the texture or uploads that
 * area. framebuffer() builds on name() to make a texture that can be drawn into. Each object is
 * listed in a registry while it lives, so that all can be told to forget their names after a lost
 * context.
 */
#include "platform/quorral/textures/GpuTexture.h"

#include <GLES3/gl3.h>

#include "platform/quorral/textures/Texture.h"

namespace quorral {

namespace {

// Holds plain pointers without owning them: the constructors add and the destructor removes. New
// ones go to the end, which keeps the order of making.
std::vector<GpuTexture*>& registry() {
  static std::vector<GpuTexture*> textures;
  return textures;
}

// The smallest rectangle around both, which may cover unchanged pixels between them: 0,0,2,2 and
// 5,5,1,1 give 0,0,6,6.
runtime::PixelRect united(const runtime::PixelRect& a, const runtime::PixelRect& b) {
  if (a.empty()) return b;
  const int32_t left = std::min(a.x, b.x), top = std::min(a.y, b.y);
  return {left, top, std::max(a.x + a.width, b.x + b.width) - left,
          std::max(a.y + a.height, b.y + b.height) - top};
}

// On a picture of 10 x 10, the area -5,0,20,10 becomes 0,0,10,10. An area wholly outside ends with
// no width or height.
runtime::PixelRect clipped(const runtime::PixelRect& area, int32_t width, int32_t height) {
  const int32_t left = std::clamp(area.x, 0, width), top = std::clamp(area.y, 0, height);
  return {left, top, std::clamp(area.x + area.width, left, width) - left,
          std::clamp(area.y + area.height, top, height) - top};
}

}  // namespace

GpuTexture::GpuTexture(Ptr<runtime::Bitmap> source)
    : width(source->width()), height(source->height()), bitmap(std::move(source)) {
  registry().push_back(this);
}

GpuTexture::GpuTexture(int32_t width, int32_t height) : width(width), height(height) {
  registry().push_back(this);
}

GpuTexture::~GpuTexture() {
  std::erase(registry(), this);
  if (name_) glDeleteTextures(1, &name_);
  if (framebuffer_) glDeleteFramebuffers(1, &framebuffer_);
  if (stencil_) glDeleteRenderbuffers(1, &stencil_);
}

const std::vector<GpuTexture*>& GpuTexture::all() {
  return registry();
}

void GpuTexture::refresh(const runtime::PixelRect& area) {
  changed_ = united(changed_, clipped(area, width, height));
}

// A refused texture gets another try in the new context. The changed area may stay, since create()
// uploads the whole bitmap and clears it.
void GpuTexture::forget() {
  name_ = framebuffer_ = stencil_ = 0;
  refused_ = false;
}

void GpuTexture::create() {
  // Errors left by earlier calls are taken out first, so the check below sees those of this
  // texture.
  while (glGetError() != GL_NO_ERROR) {
  }
  glGenTextures(1, &name_);
  glBindTexture(GL_TEXTURE_2D, name_);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  // For a target the pointer is null: memory is reserved but its content is undefined, which is
  // why framebuffer() clears it.
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
               bitmap ? bitmap->data() : nullptr);
  changed_ = {};
  if (const GLenum error = glGetError(); error != GL_NO_ERROR) {
    glDeleteTextures(1, &name_);
    name_ = 0;
    refused_ = true;
    // Without room for more, each further texture would tell the same.
    static bool isFull = false;
    // The flag is set only when memory runs out, because && stops before the exchange for other
    // errors. The first such refusal is told and later ones are not.
    const bool isKnown = error == GL_OUT_OF_MEMORY && std::exchange(isFull, true);
    if (Texture::onError && !isKnown)
      Texture::onError("the GPU refused a texture of " + std::to_string(width) + " x " +
                       std::to_string(height) + " pixels: error " + std::to_string(error));
  }
}

void GpuTexture::upload() {
  glBindTexture(GL_TEXTURE_2D, name_);
  // Rows of the area lie a whole bitmap row apart in memory. The setting is global to the context,
  // so it goes back to 0 afterwards.
  glPixelStorei(GL_UNPACK_ROW_LENGTH, width);
  // Four bytes for each pixel: with a width of 100, an area at 10,2 starts at byte 840.
  const size_t first = (static_cast<size_t>(changed_.y) * width + changed_.x) * 4;
  glTexSubImage2D(GL_TEXTURE_2D, 0, changed_.x, changed_.y, changed_.width, changed_.height,
                  GL_RGBA, GL_UNSIGNED_BYTE, bitmap->data() + first);
  glPixelStorei(GL_UNPACK_ROW_LENGTH, 0);
  changed_ = {};
}

uint32_t GpuTexture::name() {
  if (!name_ && !refused_) {
    create();
  } else if (name_ && !changed_.empty()) {
    upload();
  }
  return name_;
}

uint32_t GpuTexture::framebuffer() {
  // name() is called for its effect too, as it creates the texture. When that was refused,
  // framebuffer_ is still 0 and is returned as such.
  if (framebuffer_ || !name()) return framebuffer_;
  glGenRenderbuffers(1, &stencil_);
  glBindRenderbuffer(GL_RENDERBUFFER, stencil_);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_STENCIL_INDEX8, width, height);
  glGenFramebuffers(1, &framebuffer_);
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, name_, 0);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_STENCIL_ATTACHMENT, GL_RENDERBUFFER, stencil_);
  // A scissor left on would limit the clearing to its box. The scissor test stays off and the new
  // framebuffer stays bound on return.
  glDisable(GL_SCISSOR_TEST);
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT);
  return framebuffer_;
}

}  // namespace quorral
