#include "platform/runtime/Deferred.h"

#include <deque>

#include "platform/runtime/Shutdown.h"

namespace runtime {

namespace {
std::deque<Later<void()>>& deferred() {
  // They may hold textures, which must go before the window.
  static Lasting<std::deque<Later<void()>>> calls;
  return *calls;
}
}  // namespace

void defer(Later<void()> call) {
  deferred().push_back(std::move(call));
}

void runDeferred() {
  for (size_t left = deferred().size(); left > 0 && !deferred().empty(); left--) {
    const auto call = std::move(deferred().front());
    deferred().pop_front();
    call();
  }
}

}  // namespace runtime
