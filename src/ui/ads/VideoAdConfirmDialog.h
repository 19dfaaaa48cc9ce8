#pragma once

#include <string>

#include "platform/runtime/Later.h"

namespace yolkmote {

/// Offers a reward for a film, plays the film, and answers whether it was watched. The reward
/// itself is the caller's business.
class VideoAdConfirmDialog {
 public:
  static constexpr int32_t RESULT_POSITIVE = 0, RESULT_NEGATIVE = 1;
  static constexpr const char* TYPE_ZADEVOV = "start1";
  static constexpr const char* TYPE_OTHER = "start2";

  /// The texts are looked up already. `rest` above 0 tells how many rewards are left. `callback`
  /// gets the answer once the dialog is gone, `startCloseCallback` when it begins to leave.
  static void show(const std::string& type, const std::string& title, const std::string& message,
                   const std::string& caution, runtime::Later<void(int32_t)> callback,
                   int32_t rest = 0, int32_t residentMenuState = 94,
                   runtime::Later<void(int32_t)> startCloseCallback = {});
};

}  // namespace yolkmote
