#pragma once

#include "localserver/Call.h"

/// Parts of a player's record that changed without his game knowing. Each goes once with his next
/// answer, as it is then. Not for what that answer has the game add or take by itself: the game
/// would count it twice.
namespace yolkmote::server {

enum class Part {
  FLAGS,  ///< tutorial step, notices and bits
  FEATURES,
  FREE_MONEY,
  ABILITIES,
  SLOT,  ///< by kitchenware type; all that follow by id
  RECIPE_NOTE,
  CREATURE,
  USEFUL,
  STAMP,
  UTENSIL,
  DECORATION,
  AVATAR,
  LINKAGE,
};

void changed(Call& call, Part part, int32_t id = 0);

/// Makes extras of them.
void tellChanges(Call& call);
void forgetChanges(Call& call);

}  // namespace yolkmote::server
