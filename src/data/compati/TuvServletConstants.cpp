/*
 * Explicitly instantiates the constants' record base in this translation unit.
 */
#include "data/compati/TuvServletConstants.h"

#include "data/compati/RecordBody.h"

namespace yolkmote {

// Both arguments must match the struct's base, or another specialization is instantiated.
template class RecordOf<TuvServletConstants, 15>;

}  // namespace yolkmote
