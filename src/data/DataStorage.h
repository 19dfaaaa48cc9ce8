#pragma once

#include "platform/runtime/Later.h"

namespace yolkmote {

/// What lasts on this device: the settings record, the installation id, the last host, the block
/// list.
class DataStorage {
 public:
  static bool saveLocalData(runtime::Later<void(bool)> callback = {});
};

}  // namespace yolkmote
