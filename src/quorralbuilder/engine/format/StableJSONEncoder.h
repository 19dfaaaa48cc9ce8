#pragma once

#include <string>

#include "platform/runtime/Value.h"

namespace quorralbuilder {

/// Writes layout documents: the same document is always the same text, whatever made it.
class StableJSONEncoder {
 public:
  /// With `space` blanks a level, or on one line for 0. Objects are written as their readable
  /// properties.
  static std::string stringify(const runtime::Value& data, int32_t space = 2);
};

}  // namespace quorralbuilder
