/*
 * Instantiates the record base of Packet; 14 must match the header.
 */
#include "data/compati/Packet.h"

#include "data/compati/RecordBody.h"

namespace yolkmote {

template class RecordOf<Packet, 14>;

}  // namespace yolkmote
