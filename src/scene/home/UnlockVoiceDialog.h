#pragma once

#include "platform/runtime/Later.h"

namespace yolkmote {

/// Presents one of a creature's own voices, which has just been found.
class UnlockVoiceDialog {
 public:
  /// An id below 0 means the placed creature.
  static void show(int32_t voiceIndex, int32_t yolkmoteId = -1,
                   runtime::Later<void()> callback = {});
};

}  // namespace yolkmote
