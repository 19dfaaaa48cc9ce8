#pragma once

#include <string>

#include "util/Logger.h"

namespace yolkmote {

/// The body of a screen that others call already. It goes with its last caller.
inline void notBuiltYet(const std::string& name) {
  Logger::warn("not built yet: {}", name);
}

}  // namespace yolkmote
