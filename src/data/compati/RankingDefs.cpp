#include "data/compati/RankingDefs.h"

#include "data/compati/ItemParam.h"
#include "data/compati/RecordBody.h"

namespace yolkmote {

template class RecordOf<RankingDef, 37>;
template class RecordOf<RankingContentDef, 43>;
template class RecordOf<RankingRewardDef, 44>;
template class RecordOf<RankingRewardItemDef, 45>;
template class RecordOf<DeliverPointTableDef, 123>;
template class RecordOf<LinearTable, 32>;
template class RecordOf<SequenceTable, 31>;

int32_t RankingContentDef::getDeliverPtsPercent(int32_t yolkmoteId) const {
  const auto entry = deliverPtsPercentMap.find(yolkmoteId);
  return entry == deliverPtsPercentMap.end() || entry->second.empty() ? 0 : entry->second.front();
}

}  // namespace yolkmote
