/*
 * Instantiates RecordOf for the six records of Results.h, after the includes so that field types
 * such as ItemParam are known.
 */
#include "data/compati/Results.h"

#include "data/compati/ItemParam.h"
#include "data/compati/OwnedData.h"
#include "data/compati/RecordBody.h"

namespace yolkmote {

template class RecordOf<GetItemResult, 116>;
template class RecordOf<MailPresentResult, 80>;
template class RecordOf<GachaData, 66>;
template class RecordOf<GachaResult, 69>;
template class RecordOf<FirstLoginInfo, 28>;
template class RecordOf<EventPreset, 27>;

}  // namespace yolkmote
