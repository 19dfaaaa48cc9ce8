// Following, visits, assists and presents.
#include "localserver/Topic.h"

namespace yolkmote::server {

void friendsTopic(Topic&) {}

}  // namespace yolkmote::server
