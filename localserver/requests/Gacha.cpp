// The machines.
#include "localserver/Topic.h"

namespace yolkmote::server {

void gachaTopic(Topic&) {}

}  // namespace yolkmote::server
