#pragma once

#include <optional>
#include <string>

namespace yolkmote {

/// What the simulated phone's store sells: the products of the master data, in yen.
std::optional<std::string> storePriceOf(const std::string& productId);

}  // namespace yolkmote
