#pragma once

#include "localserver/Call.h"

namespace yolkmote::server {

/// Newer master data may lack what a player has: it leaves his pans, wishes and room, and another
/// companion takes its place. He still owns it, for when it comes back.
void clearPlaces(Call& call);

}  // namespace yolkmote::server
