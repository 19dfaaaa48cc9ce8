#pragma once

#include <cstdint>
#include <vector>

#include "platform/runtime/Bitmap.h"
#include "platform/runtime/Later.h"

namespace quorral {

using runtime::Ptr;

/// A picture's memory on the GPU, filled from a bitmap or drawn into. Needs the GL context.
class GpuTexture {
 public:
  explicit GpuTexture(Ptr<runtime::Bitmap> bitmap);
  GpuTexture(int32_t width, int32_t height);  ///< a target for drawing
  ~GpuTexture();
  GpuTexture(const GpuTexture&) = delete;

  const int32_t width, height;  ///< pixels
  const Ptr<runtime::Bitmap> bitmap;
  runtime::Later<void()> restore;  ///< draws the picture anew after a lost context

  /// The GL name, with the bitmap's latest pixels; 0 when the GPU refused it.
  uint32_t name();
  /// The framebuffer that draws into the texture, with a stencil of its own.
  uint32_t framebuffer();
  void refresh(const runtime::PixelRect& area);

  /// The context is gone: forgets the names, which nobody may delete any more.
  void forget();
  bool isTarget() const { return !bitmap; }
  bool isLive() const { return name_ != 0; }

  /// In the order of their making.
  static const std::vector<GpuTexture*>& all();

 private:
  void create();
  void upload();

  uint32_t name_ = 0, framebuffer_ = 0, stencil_ = 0;
  runtime::PixelRect changed_;
  bool refused_ = false;
};

}  // namespace quorral
