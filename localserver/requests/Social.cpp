// Linked networks, dialog mails and identified presents.
#include "localserver/Topic.h"

namespace yolkmote::server {

void socialTopic(Topic&) {}

}  // namespace yolkmote::server
