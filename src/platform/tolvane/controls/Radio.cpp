#include "platform/tolvane/controls/Radio.h"

#include "platform/quorral/display/Canvas.h"

namespace tolvane {

const runtime::ClassInfo& Radio::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<Radio>("tolvane.controls.Radio", ToggleButton::classInfo());
  return info;
}

void Radio::initialize() {
  if (defaultSkin() || defaultIcon()) return;
  const auto ring = [](bool dotted) {
    const auto canvas = std::make_shared<quorral::Canvas>();
    for (const auto& [radius, color] :
         {std::pair{12.0, 0x666666u}, {10.0, 0xFFFFFFu}, {5.0, 0x666666u}}) {
      if (radius == 5 && !dotted) continue;
      canvas->beginFill(color);
      canvas->drawCircle(12, 12, radius);
    }
    return canvas;
  };
  setDefaultIcon(ring(false));
  setDefaultSelectedIcon(ring(true));
}

}  // namespace tolvane
