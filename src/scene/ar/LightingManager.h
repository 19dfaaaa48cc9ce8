#pragma once

#include "ui/kit/UIBase.h"
#include "vorel/display/RGBAToBGRAStyle.h"

namespace yolkmote {

/// The slider that lightens or darkens the camera's picture, and photos with it.
class LightingManager : public UIBase {
 public:
  explicit LightingManager(Ptr<quorral::Sprite> container);
  void setFilter(quorral::Image& image) const { image.setStyle(style_); }

 private:
  const Ptr<vorel::RGBAToBGRAStyle> style_ = std::make_shared<vorel::RGBAToBGRAStyle>();
};

}  // namespace yolkmote
