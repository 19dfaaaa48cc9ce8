#pragma once

#include <string>

#include "platform/runtime/Later.h"

namespace yolkmote {

/// The system's popup, above everything. Messages wait for the one on screen.
class MessageDialog {
 public:
  enum Type {
    TYPE_MESSAGE = 0,
    TYPE_MESSAGE_CHECK = 1,
    TYPE_ERROR = 10,
    TYPE_CONNECTION_ERROR = 11,
    TYPE_CONNECTION_ERROR_ATLOGIN = 12,
    TYPE_SCENE_TIMEOUT_ERROR = 13
  };

  /// Releases all input locks, so that the message can always be answered. The callback gets 0 for
  /// the first button, 1 for the second, 2 for the third.
  static void show(int32_t type, const std::string& message,
                   runtime::Later<void(int32_t)> callback = {}, const std::string& title = "",
                   int32_t bgType = 0, const std::string& imagePath = "");
  static void createSingleton();
  static void clearSingleton();
  static void removeAllStackedDialog();
  static void hide(int32_t result = 0);
  static bool isShow();
};

}  // namespace yolkmote
