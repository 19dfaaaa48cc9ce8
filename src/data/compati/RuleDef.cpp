/*
 * Compiles the RecordOf members for RuleDef, once its fields are known.
 */
#include "data/compati/RuleDef.h"

#include "data/compati/RecordBody.h"

namespace yolkmote {

template class RecordOf<RuleDef, 20>;

}  // namespace yolkmote
