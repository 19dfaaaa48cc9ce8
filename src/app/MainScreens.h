#pragma once

#include "ui/kit/GoTo.h"

namespace yolkmote {

/// A new screen for a state, made without arguments. Throws for a state that has none.
Ptr<BaseScene> mainScreenOf(MenuConstants::State state);

}  // namespace yolkmote
