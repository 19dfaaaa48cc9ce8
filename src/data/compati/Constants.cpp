/*
 * Instantiates the RecordOf bases of the four constant holders, with the tags their declarations
 * name.
 */
#include "data/compati/Constants.h"

#include "data/compati/RecordBody.h"

namespace yolkmote {

template class RecordOf<CommonConstants, 12>;
template class RecordOf<YolkmoteConstants, 47>;
template class RecordOf<MissionConstants, 23>;
template class RecordOf<TuvConstants, 13>;

}  // namespace yolkmote
