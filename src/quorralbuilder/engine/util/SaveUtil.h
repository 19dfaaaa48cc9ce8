#pragma once

#include "platform/runtime/ClassInfo.h"

namespace quorralbuilder {

class SaveUtil {
 public:
  /// Whether a parameter of an object belongs into its node. Texts that localization fills don't,
  /// nor do sizes that follow the content.
  static bool willSave(const runtime::Object& object, const runtime::Value& param,
                       const runtime::Value& node);
};

}  // namespace quorralbuilder
