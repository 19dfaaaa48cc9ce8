#pragma once

#include <initializer_list>
#include <iterator>

#include "platform/runtime/Clock.h"

namespace yolkmote {

/// From `low` up to, but not including, `high`.
inline double between(double low, double high) {
  return low + (high - low) * runtime::random();
}

/// Each element is as likely as the others; there must be one.
template <class List>
auto oneOf(const List& list) {
  return std::begin(list)[static_cast<size_t>(runtime::random() * std::size(list))];
}
template <class T>
T oneOf(std::initializer_list<T> list) {
  return oneOf<std::initializer_list<T>>(list);
}

}  // namespace yolkmote
