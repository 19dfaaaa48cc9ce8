#include "localserver/rules/Missions.h"

namespace yolkmote::server {

void count(Call&, Deed, int32_t, int32_t) {}

}  // namespace yolkmote::server
