#pragma once

#include "platform/runtime/Value.h"

namespace yolkmote {

/// Applies one extra of an answer to the player's record and shows what it brings. False, with
/// nothing done, while there is no record. Throws for an extra that can't be right.
bool handleExtraResponse(const runtime::Value& extra);

}  // namespace yolkmote
