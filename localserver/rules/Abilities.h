#pragma once

#include "data/compati/ItemDefs.h"
#include "localserver/Call.h"

/// What useful items do for a time.
namespace yolkmote::server {

/// The strength of the player's running abilities of that kind, in percent; 0 without any.
int32_t abilityPercent(Call& call, int32_t kind);
/// One of a type that runs already lasts longer, unless it is of those that replace each other.
void startAbility(Call& call, const Ptr<AbilityParam>& ability);
void wearOffAbilities(Call& call, int32_t passedSecs);

}  // namespace yolkmote::server
