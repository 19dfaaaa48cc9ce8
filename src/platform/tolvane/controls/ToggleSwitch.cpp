#include "platform/tolvane/controls/ToggleSwitch.h"

#include "platform/quorral/display/Canvas.h"

namespace tolvane {

const runtime::ClassInfo& ToggleSwitch::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<ToggleSwitch>("tolvane.controls.ToggleSwitch", ToggleButton::classInfo());
  return info;
}

void ToggleSwitch::initialize() {
  if (defaultSkin()) return;
  const auto knob = [](double x, uint32_t color) {
    const auto canvas = std::make_shared<quorral::Canvas>();
    canvas->beginFill(color);
    canvas->drawCircle(16, 16, 16);
    canvas->drawRectangle(16, 0, 28, 32);
    canvas->drawCircle(44, 16, 16);
    canvas->beginFill(0xFFFFFF);
    canvas->drawCircle(x, 16, 13);
    return canvas;
  };
  setDefaultSkin(knob(16, 0x999999));
  setDefaultSelectedSkin(knob(44, 0x44AA66));
}

}  // namespace tolvane
