#pragma once

#include <cstdint>
#include <map>
#include <string>

namespace quorral {

/// Attribute slots that every program shares.
enum Attribute : uint32_t { POSITION, TEX_COORDS, COLOR };

/// A GPU program, compiled at its first use in each context.
class Program {
 public:
  /// The sources must outlive it.
  Program(const char* vertexSource, const char* fragmentSource)
      : vertexSource_(vertexSource), fragmentSource_(fragmentSource) {}
  ~Program();
  Program(const Program&) = delete;

  void use();                         ///< throws std::runtime_error with the compiler's message
  int32_t uniform(const char* name);  ///< after use(); the driver is asked once
  /// The context is gone: the name may belong to something else in the next one.
  void forget() { name_ = 0; }

 private:
  const char* const vertexSource_;
  const char* const fragmentSource_;
  uint32_t name_ = 0;
  std::map<std::string, int32_t, std::less<>> uniforms_;
};

}  // namespace quorral
