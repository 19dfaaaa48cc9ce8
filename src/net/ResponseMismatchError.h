#pragma once

#include <stdexcept>
#include <string>

namespace yolkmote {

/// An answer of the game server has not the shape that its request calls for. Thrown from the
/// callback of a request, it ends in a message and the return to the title.
class ResponseMismatchError : public std::runtime_error {
 public:
  explicit ResponseMismatchError(const std::string& message = "")
      : std::runtime_error("ResponseMismatchError: " + message) {}
};

}  // namespace yolkmote
