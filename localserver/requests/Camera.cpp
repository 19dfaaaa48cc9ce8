// The camera, and the bonuses for sharing.
#include "localserver/Topic.h"

namespace yolkmote::server {

void cameraTopic(Topic&) {}

}  // namespace yolkmote::server
