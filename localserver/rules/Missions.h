#pragma once

#include "localserver/Call.h"

namespace yolkmote::server {

enum class Deed {
  COOKED,  ///< its subject is the creature
  TOUCHED,
  USED_ITEM,  ///< its subject is the useful item
  CHANGED_ROOM,
  MADE_FRIEND,
  LEVEL,  ///< counted by the missions themselves
  ASSISTED,
  DELIVERED,
};

/// Moves the player's missions that ask for the deed.
void count(Call& call, Deed deed, int32_t times = 1, int32_t subject = 0);

}  // namespace yolkmote::server
