#pragma once

#include <map>
#include <string>

#include "platform/runtime/Value.h"

namespace quorralbuilder {

/// Layout documents that are carried inside the program, each parsed once.
class LayoutLoader {
 public:
  using Texts = std::map<std::string, std::string, std::less<>>;
  using Layouts = std::map<std::string, runtime::Value, std::less<>>;

  /// `layouts` has a slot for each name, empty at first, and stays the caller's. Without `preload`
  /// each text is parsed when it is first asked for.
  LayoutLoader(const Texts& embedded, Layouts& layouts, bool preload = true);

  // Both throw for what isn't among the embedded ones.
  runtime::Value load(const std::string& name);
  runtime::Value loadByClass(const std::string& text);

 private:
  const Texts& embedded_;
  Layouts& layouts_;
};

}  // namespace quorralbuilder
