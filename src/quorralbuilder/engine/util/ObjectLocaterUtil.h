#pragma once

#include <string_view>

#include "platform/runtime/Value.h"

namespace quorralbuilder {

/// Members of nested maps by paths such as "setting.canvasSize.x". What changes a map answers the
/// changed one.
class ObjectLocaterUtil {
 public:
  using Value = runtime::Value;

  static Value get(const Value& object, std::string_view path);  ///< null when there is none
  static bool hasProperty(const Value& object, std::string_view path);
  /// Makes what is missing on the way.
  static Value set(const Value& object, std::string_view path, const Value& value);
  static Value del(const Value& object, std::string_view path);
};

}  // namespace quorralbuilder
