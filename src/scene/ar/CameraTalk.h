#pragma once

#include "ui/kit/Screen.h"

namespace yolkmote {

/// When the guide's talk about the camera ends during the first play, the next talk of that play
/// follows on this screen.
void continueTutorialAfterTalk(Screen& screen, GuideAction action, GuideArrow arrow);

}  // namespace yolkmote
