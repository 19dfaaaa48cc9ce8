#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "platform/runtime/Later.h"
#include "platform/runtime/Value.h"

namespace phone {

using runtime::Value;

/// An opened native extension: device code whose functions are called by name, and which reports
/// by itself with a code and a level, a further text.
class NativeContext {
 public:
  using StatusListener = std::function<void(const std::string& code, const std::string& level)>;

  NativeContext() = default;
  NativeContext(const NativeContext&) = delete;
  NativeContext& operator=(const NativeContext&) = delete;
  virtual ~NativeContext() = default;

  /// Null for a function without an answer. Throws std::invalid_argument for one that the extension
  /// doesn't have.
  virtual Value call(std::string_view function, const Value::List& arguments = {}) = 0;
  /// Statuses come between frames, never inside a call. There is one listener.
  void listen(StatusListener listener) { listener_ = std::move(listener); }

  const runtime::Life& life() const { return life_; }

 protected:
  void report(const std::string& code, const std::string& level = "");
  void tellListener(const std::string& code, const std::string& level);

 private:
  runtime::Life life_;
  StatusListener listener_;
};

}  // namespace phone
