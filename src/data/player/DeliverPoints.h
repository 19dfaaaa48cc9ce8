#pragma once

#include "data/compati/GameDef.h"

/// What a creature is worth in a ranking, for the game and its server.
namespace yolkmote {

struct RankingContentDef;

/// The part of the ranking for players of that area; null when it has none of that type for them.
Ptr<RankingContentDef> rankingContent(int32_t area, const RankingDef& ranking, int32_t type);

/// Nothing when the ranking takes no such creature from that area. A present counts by the area of
/// its receiver, and for a part of the points.
std::optional<int32_t> deliverPoints(const GameDef& master, int32_t rankingId, int32_t area,
                                     int32_t yolkmoteId, bool isPresent);

}  // namespace yolkmote
