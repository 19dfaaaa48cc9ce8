#pragma once

#include "localserver/Call.h"

namespace yolkmote::server {

/// Adds to the player's points in this round's ranking, with all that follows from them.
void addPoints(Call& call, int32_t points);

}  // namespace yolkmote::server
