#pragma once

#include <functional>
#include <memory>
#include <utility>

namespace runtime {

/// Whatever lives as long as the program registers its own end when it is made.
void atShutdown(std::function<void()> end);

/// Runs the registered ends, the latest first, and those that they give rise to. Afterwards the
/// program can be started again in the same process.
void shutDown();

/// One thing that lives as long as the program: made at its first use, destroyed by shutDown().
/// For static variables only.
template <class T>
class Lasting {
 public:
  T& operator*() {
    if (!thing_) {
      thing_ = std::make_unique<T>();
      if (!std::exchange(hasEnd_, true)) atShutdown([this] { end(); });
    }
    return *thing_;
  }
  T* operator->() { return &**this; }
  /// The next use makes a new one, even a use by the destructor of the old.
  void reset() { thing_.reset(); }

 private:
  void end() {
    hasEnd_ = false;
    reset();
  }

  std::unique_ptr<T> thing_;
  bool hasEnd_ = false;  ///< it is registered
};

}  // namespace runtime
