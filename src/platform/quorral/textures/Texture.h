#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/quorral/geom/Geometry.h"
#include "platform/runtime/Later.h"

namespace runtime {
class Bitmap;
struct PixelRect;
}  // namespace runtime

namespace quorral {

class GpuTexture;

/// A shared handle to a picture on the GPU, or to a region of one. The GPU's memory goes when the
/// last handle goes; clearing a cache never touches what is still on screen.
class Texture : public runtime::Object {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  /// `scale` is pixels for each point. Uploads at the first draw; the bitmap is kept and uploaded
  /// again after a lost context.
  static Ptr<Texture> fromBitmap(Ptr<runtime::Bitmap> bitmap, double scale = 1);
  /// An empty target for drawing, in points.
  static Ptr<Texture> target(double width, double height, double scale = 1);
  /// A region of another texture, in its points. `frame` is the untrimmed picture around the
  /// region: its x and y are zero or less. A rotated region lies in the parent turned clockwise.
  static Ptr<Texture> region(Ptr<Texture> parent, const Rectangle& area,
                             const Rectangle* frame = nullptr, bool rotated = false);
  static Ptr<Texture> empty(double width, double height);  ///< nothing is drawn, but it has a size

  double width() const { return frame_.width; }  ///< of the frame, in points
  double height() const { return frame_.height; }
  double scale() const { return scale_; }
  /// Where the picture's pixels lie inside the frame, in points.
  Rectangle content() const;
  /// The source bitmap of the whole texture, or null.
  const Ptr<runtime::Bitmap>& bitmap() const;
  /// Tells that the bitmap's pixels changed, all or those of an area; uploaded at the next draw.
  void refresh();
  void refresh(const runtime::PixelRect& area);

  /// From fractions of the content (0 to 1) to the texture coordinates of vertices, which count
  /// over the whole picture on the GPU.
  Point toGpu(double u, double v) const {
    return {uv_.a * u + uv_.c * v + uv_.tx, uv_.b * u + uv_.d * v + uv_.ty};
  }
  /// Shared by a texture and its regions; null for an empty one. Only the renderer asks.
  const std::shared_ptr<GpuTexture>& gpu() const { return gpu_; }

  /// Draws a target anew after a lost context took its picture.
  void setRestore(runtime::Later<void()> draw);

  /// Textures that hold GPU memory now, and a line for each.
  static int32_t liveCount();
  static std::string liveList();
  /// After a lost context: all textures are uploaded again, targets redrawn.
  static void restoreAll();
  /// Told when the GPU refuses a texture, which then stays invisible.
  static std::function<void(const std::string&)> onError;

 private:
  std::shared_ptr<GpuTexture> gpu_;
  Ptr<Texture> parent_;
  Rectangle frame_;
  Matrix uv_;
  double contentWidth_ = 0, contentHeight_ = 0;
  double scale_ = 1;
};

}  // namespace quorral
