#pragma once

#include "data/compati/RecordClasses.h"

namespace yolkmote {

/// What comes in place of a thing that somebody owns already and can own only once, for the game
/// and its server: sub metal, by its price.
ItemParam inPlaceOf(const GameDef& master, const ItemParam& owned);

}  // namespace yolkmote
