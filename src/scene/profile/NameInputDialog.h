#pragma once

#include <string>

#include "platform/runtime/Later.h"

namespace yolkmote {

using runtime::Later;

/// Asks for the player's name.
class NameInputDialog {
 public:
  /// `callback` runs only with an accepted new name.
  static void show(const std::string& name, Later<void(const std::string&)> callback,
                   bool isOpening = false);
};

}  // namespace yolkmote
