#pragma once

#include <string>
#include <typeinfo>

#include "platform/runtime/Text.h"

namespace yolkmote {

/// Names the owner of a lock: a number, a text, or a class through classKey<T>().
class LockKey {
 public:
  LockKey(int32_t number) : text_("#" + runtime::toText(number)) {}
  LockKey(const char* text) : text_(text) {}
  LockKey(std::string text) : text_(std::move(text)) {}

  const std::string& text() const { return text_; }
  friend bool operator==(const LockKey&, const LockKey&) = default;
  friend auto operator<=>(const LockKey&, const LockKey&) = default;

 private:
  std::string text_;
};

template <class T>
LockKey classKey() {
  return LockKey(std::string("class ") + typeid(T).name());
}

}  // namespace yolkmote
