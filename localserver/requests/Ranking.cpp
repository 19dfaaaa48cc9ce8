// Deliveries and places.
#include "localserver/Topic.h"

namespace yolkmote::server {

void rankingTopic(Topic&) {}

}  // namespace yolkmote::server
