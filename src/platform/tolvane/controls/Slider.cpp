#include "platform/tolvane/controls/Slider.h"

#include "platform/quorral/display/Quad.h"

namespace tolvane {

const runtime::ClassInfo& Slider::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<Slider>("tolvane.controls.Slider", TrackControl::classInfo());
  return info;
}

void Slider::initialize() {
  TrackControl::initialize();
  thumb_->setDefaultSkin(std::make_shared<quorral::Quad>(24, 24, 0x666666));
  minimumTrack_->setDefaultSkin(std::make_shared<quorral::Quad>(8, 8, 0xBBBBBB));
  maximumTrack_->setDefaultSkin(std::make_shared<quorral::Quad>(8, 8, 0xDDDDDD));
}

}  // namespace tolvane
