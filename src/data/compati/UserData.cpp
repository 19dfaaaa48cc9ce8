/*
 * Explicitly instantiates the RecordOf bases that UserData and NoticeFlagData derive from.
 */
#include "data/compati/UserData.h"

#include "data/compati/OwnedData.h"
#include "data/compati/ProgressData.h"
#include "data/compati/RecordBody.h"

namespace yolkmote {

template class RecordOf<UserData, 33>;
template class RecordOf<NoticeFlagData, 34>;

}  // namespace yolkmote
