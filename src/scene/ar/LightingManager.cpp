#include "scene/ar/LightingManager.h"

#include "engine/ControlStyles.h"
#include "platform/tolvane/controls/Slider.h"

namespace yolkmote {

LightingManager::LightingManager(Ptr<quorral::Sprite> container) : UIBase(std::move(container)) {
  style_->swapRedBlue = false;  // textures take the camera's bytes in the order in which they come
  tolvane::Slider* slider = part<tolvane::Slider>("slider").get();
  slider->userObject()[controlStyles::SCENE] = controlStyles::AR_SCENE;
  slider->setValue(0);
  slider->addEventListener(Event::CHANGE, [slider, style = style_] {
    style->setTo(slider->value(), slider->value(), slider->value());
  });
  onTap("resetBtn", [slider] { slider->setValue(0); });
}

}  // namespace yolkmote
