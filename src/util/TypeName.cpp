/*
 * Demangles the dynamic type name of an exception and falls back to the raw name when demangling
 * fails.
 */
#include "util/TypeName.h"

#include <cxxabi.h>

#include <cstdlib>
#include <typeinfo>

namespace yolkmote {

std::string typeName(const std::exception& error) {
  const char* mangled = typeid(error).name();
  int status = 0;
  char* name = abi::__cxa_demangle(mangled, nullptr, nullptr, &status);
  const std::string copy = name ? name : mangled;
  // __cxa_demangle allocates its result with malloc, so it is freed here, once the copy exists.
  std::free(name);
  return copy;
}

}  // namespace yolkmote
