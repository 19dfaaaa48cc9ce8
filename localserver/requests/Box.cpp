// The box of presents and informations, and what friends have left.
#include "localserver/Topic.h"

namespace yolkmote::server {

void boxTopic(Topic&) {}

}  // namespace yolkmote::server
