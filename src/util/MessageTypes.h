#pragma once

#include <cstdint>

namespace yolkmote {

/// The kinds of the system's messages and their answers, also for those who ask for one without
/// knowing the dialog.
struct MessageTypes {
  /// The type decides the buttons and what the back key answers.
  enum MessageType {
    TYPE_MESSAGE = 0,
    TYPE_MESSAGE_CHECK = 1,
    TYPE_MESSAGE_CONFIRM = 2,
    TYPE_MESSAGE_REDRAW = 3,
    TYPE_MESSAGE_CONNECTION = 4,
    TYPE_SYSTEMMAIL_URL = 5,
    TYPE_SYSTEMMAIL_MESSAGE = 6,
    TYPE_SYSTEMMAIL_REVIEW = 7,
    TYPE_SYSTEMMAIL_TWITTER = 8,
    TYPE_ERROR = 10,
    TYPE_CONNECTION_ERROR = 11,
    TYPE_CONNECTION_ERROR_ATLOGIN = 12,
    TYPE_SCENE_TIMEOUT_ERROR = 13,
    TYPE_SYSTEMMAIL_REVIEW_CONFIRM = 15,
    TYPE_SYSTEMMAIL_OPINION = 16,
    TYPE_DAILY_MISSION = 17,
    TYPE_MESSAGE_NOT_CLOSE = 20,  ///< only hide() takes it away
    TYPE_MESSAGE_THREE_CHOICES = 21,
    TYPE_MESSAGE_THREE_CHOICES_TOS = 22,
    TYPE_MESSAGE_CONFIRM2 = 23,
    TYPE_MESSAGE_REENTER = 24,
    TYPE_MESSAGE_THREE_CHOICES_CACHE = 25,
    TYPE_MESSAGE_FORMATION = 26,
    TYPE_SYSTEMMAIL_URL_WITH_INSTALL = 27
  };
  static constexpr int32_t RESULT_POSITIVE = 0, RESULT_NEGATIVE = 1, RESULT_FLAT = 2;
};

}  // namespace yolkmote
