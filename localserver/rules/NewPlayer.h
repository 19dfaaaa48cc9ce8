#pragma once

#include "localserver/Call.h"

namespace yolkmote::server {

/// What a player begins with.
void equipNewPlayer(Call& call);

/// Does the first login for him, with a name of his own.
void fillInForm(Call& call);
/// As if he had cooked one by himself.
void cookOnce(Call& call, int32_t id);
/// Has him cook, or forget, creatures until that is his rank: those of his notes first.
void setRank(Call& call, int32_t rank);
/// One who has seen every talk, and has enough of everything for a while.
void makeVeteran(Call& call);
/// A veteran with every creature, recipe, room, stamp and avatar.
void giveEverything(Call& call);

}  // namespace yolkmote::server
