/*
 * Keeps a stack of callbacks and takes each off before running it, so that one may register
 * another, which then runs next.
 */
#include "platform/runtime/Shutdown.h"

#include <vector>

namespace runtime {

namespace {
std::vector<std::function<void()>>& ends() {
  static std::vector<std::function<void()>> registered;
  return registered;
}
}  // namespace

void atShutdown(std::function<void()> end) {
  ends().push_back(std::move(end));
}

void shutDown() {
  while (!ends().empty()) {
    const auto end = std::move(ends().back());
    ends().pop_back();
    end();
  }
}

}  // namespace runtime
