#pragma once

#include "localserver/Call.h"

namespace yolkmote::server {

/// What a player has may have gone before the server noted what it publishes: it leaves his pans,
/// wishes and room, and another companion takes its place. He still owns it, for when it comes
/// back.
void clearPlaces(Call& call);

}  // namespace yolkmote::server
