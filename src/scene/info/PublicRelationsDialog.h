#pragma once

#include <cstdint>
#include <string>

#include "platform/runtime/Later.h"

namespace yolkmote {

using runtime::Later;

/// An announcement with a picture that can be shared.
class PublicRelationsDialog {
 public:
  static void show(const std::string& message, const std::string& imagePath,
                   int32_t identifiedPresentId, Later<void()> callback);
};

}  // namespace yolkmote
