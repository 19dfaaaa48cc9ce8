#pragma once

#include "platform/quorral/display/Image.h"
#include "platform/tolvane/core/Control.h"

namespace tolvane {

/// A picture from a texture or from the network, as large as fits without distortion. Sends
/// Event::COMPLETE when a picture is there.
class ImageLoader : public Control {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  ImageLoader();

  /// A texture, an address, or null for nothing.
  const Value& source() const { return source_; }
  void setSource(const Value& source);

 protected:
  void refresh() override;

 private:
  void show(Ptr<quorral::Texture> texture);

  Value source_;
  uint32_t request_ = 0;  ///< an older answer comes too late
  Ptr<quorral::Image> image_;
};

}  // namespace tolvane
