#pragma once

#include "ui/kit/Screen.h"

namespace yolkmote {

/// What a camera button does: asks a newcomer whether he wants to, obtains the permissions and goes
/// to the camera. `turnedBack` is called when he stays, after he was told why.
void enterCamera(Screen& from, Later<void()> turnedBack = {});

}  // namespace yolkmote
