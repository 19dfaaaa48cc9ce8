#pragma once

#include <memory>
#include <type_traits>

namespace runtime {

/// What a C library has made, until it gets it back through its own function `free`.
template <auto free>
struct GiveBack {
  template <class T>
  void operator()(T* thing) const {
    if constexpr (std::is_invocable_v<decltype(free), T*>) {
      free(thing);
    } else {
      free(&thing);  // it also clears the pointer
    }
  }
};
template <class T, auto free>
using Owned = std::unique_ptr<T, GiveBack<free>>;

}  // namespace runtime
