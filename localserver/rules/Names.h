#pragma once

#include <string>

namespace yolkmote::server {

/// A RESPONSE_SET_PLAYERNAME_ code.
int32_t judgeName(const std::string& name);

}  // namespace yolkmote::server
