#pragma once

#include <string>

namespace yolkmote {

struct GameDef;

/// Links of the master data to the game server's own pages begin with "{server}", since it may have
/// any port. Puts its address there.
void fillInLinks(GameDef& def, const std::string& server);

}  // namespace yolkmote
