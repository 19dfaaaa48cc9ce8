#pragma once

#include <cstdint>
#include <string>

namespace yolkmote {

/// The name of a layout or an atlas of which each ranking has its own.
inline std::string ofRanking(const std::string& name, int32_t rankingId) {
  return name + std::to_string(rankingId - 1);
}

}  // namespace yolkmote
