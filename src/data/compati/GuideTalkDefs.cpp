/*
 * Instantiates the record base of each talk struct; the numbers must match the header's.
 */
#include "data/compati/GuideTalkDefs.h"

#include "data/compati/RecordBody.h"

namespace yolkmote {

template class RecordOf<GuideTalkDef, 24>;
template class RecordOf<GuideTalkParagraphParam, 25>;
template class RecordOf<GuideTalkSentenceParam, 26>;

}  // namespace yolkmote
