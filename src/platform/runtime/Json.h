#pragma once

#include <string>
#include <string_view>

#include "platform/runtime/Value.h"

namespace runtime {

/// Reads a JSON document; a leading byte-order mark is skipped. Whole numbers become ints where
/// they fit. Throws DataError, whose message tells line and column, when the text is no JSON.
Value parseJson(std::string_view text);
Value parseJson(const Bytes& text);

/// The value as JSON. With an indent, every element stands on a line of its own, that many spaces
/// deeper than what holds it; without one there are no blanks at all. Keys come in ascending order.
/// What JSON can't say becomes null: numbers that are none, bytes, objects.
std::string toJson(const Value& value, int32_t indent = 0);

}  // namespace runtime
