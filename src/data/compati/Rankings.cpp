/*
 * Instantiates the codec methods of two ranking records by tag.
 */
#include "data/compati/Rankings.h"

#include "data/compati/RecordBody.h"

namespace yolkmote {

template class RecordOf<RankingInfo, 38>;
template class RecordOf<RankingRecord, 36>;

}  // namespace yolkmote
