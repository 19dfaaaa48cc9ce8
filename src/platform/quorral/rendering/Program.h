#pragma once

#include <cstdint>
#include <string>

namespace quorral {

/// Attribute slots that every program shares.
enum Attribute : uint32_t { POSITION, TEX_COORDS, COLOR };

/// A GPU program. Throws std::runtime_error with the compiler's message.
class Program {
 public:
  Program(const char* vertexSource, const char* fragmentSource);
  ~Program();
  Program(const Program&) = delete;

  void use() const;
  int32_t uniform(const char* name) const;
  /// The context is gone: the name may belong to something else in the next one.
  void forget() { name_ = 0; }

 private:
  uint32_t name_;
};

}  // namespace quorral
