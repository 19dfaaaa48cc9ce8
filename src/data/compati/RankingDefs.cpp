/*
 * Looks up the percent of a creature's delivery points; a missing or empty entry gives 0.
 */
#include "data/compati/RankingDefs.h"

#include "data/compati/ItemParam.h"

namespace yolkmote {

int32_t RankingContentDef::getDeliverPtsPercent(int32_t yolkmoteId) const {
  const auto entry = deliverPtsPercentMap.find(yolkmoteId);
  return entry == deliverPtsPercentMap.end() || entry->second.empty() ? 0 : entry->second.front();
}

}  // namespace yolkmote
