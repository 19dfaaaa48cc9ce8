#pragma once

#include "ui/kit/Screen.h"

namespace yolkmote {

/// What the guide's arrow points at, as the talks about the camera number it.
enum CameraArrow { ARROW_AT_PALETTE, ARROW_AT_TILE, ARROW_AT_SHUTTER, ARROW_AT_HOME };

/// When the guide's talk about the camera ends during the first play, the next talk of that play
/// follows on this screen.
void continueTutorialAfterTalk(Screen& screen, GuideAction action, GuideArrow arrow);

}  // namespace yolkmote
