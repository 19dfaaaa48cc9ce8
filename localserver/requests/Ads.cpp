// Which networks show advertisements, and what they pay.
#include "localserver/Topic.h"

namespace yolkmote::server {

void adsTopic(Topic& topic) {
  topic.direct("b", [](World&, const Form&) -> Value { return "Tallowfin:100"; });
}

}  // namespace yolkmote::server
