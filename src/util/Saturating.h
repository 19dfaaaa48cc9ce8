#pragma once

#include <algorithm>
#include <cstdint>

/// Arithmetic on numbers from outside: a result that no int holds stops at the end of the range.
namespace yolkmote {

constexpr int32_t saturate(int64_t number) {
  return static_cast<int32_t>(std::clamp<int64_t>(number, INT32_MIN, INT32_MAX));
}
constexpr int32_t saturatingAdd(int32_t a, int32_t b) {
  return saturate(int64_t{a} + b);
}
constexpr int32_t saturatingSubtract(int32_t a, int32_t b) {
  return saturate(int64_t{a} - b);
}

}  // namespace yolkmote
