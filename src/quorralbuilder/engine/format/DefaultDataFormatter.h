#pragma once

#include <string>

#include "platform/runtime/Value.h"

namespace quorralbuilder {

/// How the layout builder reads and writes its documents.
class DefaultDataFormatter {
 public:
  virtual ~DefaultDataFormatter() = default;
  /// A JSON text is parsed; a document that was parsed before passes through.
  virtual runtime::Value read(const runtime::Value& data) const;
  virtual std::string write(const runtime::Value& data) const;

  bool prettyData = true;  ///< written in lines, to be read by people
};

}  // namespace quorralbuilder
