#pragma once

#include <string>

#include "platform/runtime/Later.h"

namespace yolkmote {

/// What lasts on this device: the settings record, the installation id, the last host, the block
/// list.
class DataStorage {
 public:
  /// The installation id, the player's identity at login; empty until there is one.
  static const std::string& getUiid();
  static void changeUiidByTakeover(const std::string& newUiid);
  /// The game server that answered the last login; empty for none.
  static const std::string& getLastConnectedServletHost();
  static void setLastConnectedServletHost(const std::string& host);

  static bool saveLocalData(runtime::Later<void(bool)> callback = {});
};

}  // namespace yolkmote
