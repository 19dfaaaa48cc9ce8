#pragma once

#include <functional>
#include <vector>

#include "platform/quorral/geom/Geometry.h"

namespace runtime {
class Bitmap;
}

namespace quorral {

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
  /// region: its x and y are zero or less.
  static Ptr<Texture> region(Ptr<Texture> parent, const Rectangle& area,
                             const Rectangle* frame = nullptr, bool rotated = false);
  static Ptr<Texture> empty(double width, double height);  ///< nothing is drawn, but it has a size

  double width() const;  ///< of the frame, in points
  double height() const;
  double scale() const { return scale_; }
  const Rectangle* frame() const { return hasFrame_ ? &frame_ : nullptr; }
  const Ptr<Texture>& parent() const { return parent_; }
  /// The source bitmap of the whole texture, or null.
  const Ptr<runtime::Bitmap>& bitmap() const;
  /// Tells that the bitmap's pixels changed; uploaded at the next draw.
  void refresh();

  /// Corner of the region, right and lower edge, as texture coordinates of the GPU texture.
  Point toGpu(double u, double v) const;
  /// The GL name, uploaded when needed. Only the renderer asks.
  uint32_t gpuName() const;

  /// Textures that hold GPU memory now, and a line for each.
  static int32_t liveCount();
  static std::string liveList();
  /// After a lost context: all textures are uploaded again.
  static void restoreAll();

  Texture();
  ~Texture() override;

 private:
  struct Gpu;

  std::shared_ptr<Gpu> gpu_;  ///< shared by a texture and its regions
  Ptr<Texture> parent_;
  Rectangle area_;  ///< of the region, in points of the whole texture
  Rectangle frame_;
  bool hasFrame_ = false, rotated_ = false;
  double scale_ = 1;
};

}  // namespace quorral
