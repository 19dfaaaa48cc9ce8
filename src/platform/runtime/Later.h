#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

namespace runtime {

/// The token that tells late callbacks whether their owner still lives. The owner holds it as a
/// member and ends it in dispose(); its destructor ends it too.
class Life {
 public:
  Life() : token_(std::make_shared<char>()) {}
  Life(const Life&) : Life() {}
  Life& operator=(const Life&) { return *this; }

  bool over() const { return !token_; }
  void end() { token_.reset(); }
  std::weak_ptr<const void> token() const { return token_; }

 private:
  std::shared_ptr<char> token_;
};

template <class Signature>
class Later;

/// A callback that is called after the call which took it has returned. A bare lambda is none:
/// write guard(this, …) for work that matters only while its owner lives, and always(…) for work
/// that must be done in any case and therefore captures values only.
/// The wrapped function may leave out all arguments. One that is empty, or whose owner is gone,
/// does nothing and answers Result().
template <class Result, class... Args>
class Later<Result(Args...)> {
 public:
  Later() = default;
  Later(std::nullptr_t) {}

  explicit operator bool() const { return static_cast<bool>(call_); }
  /// Whether a call would reach somebody.
  bool isAlive() const { return call_ && !(guarded_ && life_.expired()); }
  Result operator()(Args... args) const {
    return isAlive() ? call_(std::forward<Args>(args)...) : Result();
  }

 private:
  template <class F>
  friend class Always;
  template <class F>
  friend class Guarded;

  template <class F>
  Later(const F& f, std::weak_ptr<const void> life, bool guarded)
      : life_(std::move(life)), guarded_(guarded) {
    if constexpr (std::is_invocable_v<F&, Args...>) {
      call_ = f;
    } else {
      static_assert(std::is_invocable_v<F&>, "the callback takes other arguments");
      call_ = [f = f](Args...) mutable { return f(); };
    }
  }

  std::function<Result(Args...)> call_;
  std::weak_ptr<const void> life_;
  bool guarded_ = false;
};

/// Calls `f` with the arguments, or with none when it takes none.
template <class F, class... Args>
void callWith(F& f, Args&&... args) {
  if constexpr (std::is_invocable_v<F&, Args...>) {
    f(std::forward<Args>(args)...);
  } else {
    static_assert(std::is_invocable_v<F&>, "the callback takes other arguments");
    f();
  }
}

template <class F>
class Always {
 public:
  explicit Always(F f) : f_(std::move(f)) {}

  template <class Signature>
  operator Later<Signature>() const {
    return Later<Signature>(f_, {}, false);
  }

 private:
  F f_;
};

template <class F>
class Guarded {
 public:
  Guarded(std::weak_ptr<const void> life, F f) : life_(std::move(life)), f_(std::move(f)) {}

  template <class Signature>
  operator Later<Signature>() const {
    return Later<Signature>(f_, life_, true);
  }

 private:
  std::weak_ptr<const void> life_;
  F f_;
};

template <class F>
Always<F> always(F f) {
  return Always<F>(std::move(f));
}

/// `owner` is anything with a `const Life& life() const`.
template <class Owner, class F>
Guarded<F> guard(const Owner* owner, F f) {
  return Guarded<F>(owner->life().token(), std::move(f));
}

}  // namespace runtime
