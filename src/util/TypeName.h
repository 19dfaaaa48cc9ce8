#pragma once

#include <exception>
#include <string>

namespace yolkmote {

/// The type of an exception as one writes it: "std::runtime_error".
std::string typeName(const std::exception& error);

}  // namespace yolkmote
