/*
 * Gives a toggle button two drawn boxes, empty and ticked, as its default icons.
 */
#include "platform/tolvane/controls/Check.h"

#include "platform/quorral/display/Canvas.h"

namespace tolvane {

const runtime::ClassInfo& Check::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<Check>("tolvane.controls.Check", ToggleButton::classInfo());
  return info;
}

void Check::initialize() {
  // A skin or icon that is already set replaces the drawn look entirely.
  if (defaultSkin() || defaultIcon()) return;
  const auto box = [](bool ticked) {
    const auto canvas = std::make_shared<quorral::Canvas>();
    // The white square of 20 inside the grey one of 24 leaves a frame 2 wide.
    canvas->beginFill(0x666666);
    canvas->drawRectangle(0, 0, 24, 24);
    canvas->beginFill(0xFFFFFF);
    canvas->drawRectangle(2, 2, 20, 20);
    canvas->beginFill(0x666666);
    if (ticked) canvas->drawPolygon({{5, 12}, {8, 9}, {11, 13}, {17, 5}, {20, 8}, {11, 19}});
    return canvas;
  };
  setDefaultIcon(box(false));
  setDefaultSelectedIcon(box(true));
}

}  // namespace tolvane
