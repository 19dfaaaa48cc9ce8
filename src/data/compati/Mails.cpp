/*
 * Instantiates the record bases of both mail structs, with ItemParam defined beforehand.
 */
#include "data/compati/Mails.h"

#include "data/compati/ItemParam.h"
#include "data/compati/RecordBody.h"

namespace yolkmote {

template class RecordOf<SystemMailData, 35>;
template class RecordOf<CheckedMessageInfo, 42>;

}  // namespace yolkmote
