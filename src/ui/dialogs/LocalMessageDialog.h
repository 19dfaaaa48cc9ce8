#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// The everyday message of a screen: a notice, a question, a choice.
class LocalMessageDialog : public ModalScene {
 public:
  enum MessageType {
    TYPE_MESSAGE = 0,
    TYPE_MESSAGE_CONFIRM = 1,
    TYPE_MESSAGE_YES = 2,
    TYPE_MESSAGE_PERMISSION_CONFIG = 3,
    TYPE_MESSAGE_SCREEN_RECORD = 4,
    TYPE_CONTINUE = 5,  ///< for screens before the login
    TYPE_SYSTEMMAIL_REVIEW_CONFIRM = 6,
    TYPE_SYSTEMMAIL_REVIEW = 7,
    TYPE_SYSTEMMAIL_OPINION = 8,
    TYPE_MESSAGE_CLOSE = 9,
    TYPE_MESSAGE_CONFIRM_MISSION = 10,
    TYPE_NOT_SHOW = 11,
    TYPE_MESSAGE_CONFIRM_PREMIUM = 12,
    TYPE_MESSAGE_SHARE = 13
  };
  static constexpr int32_t RESULT_POSITIVE = 0, RESULT_NEGATIVE = 1, RESULT_FLAT = 2;

  /// `state` are the menu bars shown meanwhile. The callback gets the number of the button when the
  /// dialog has gone; the back key answers 1.
  static void show(int32_t type, const std::string& message, Later<void(int32_t)> callback = {},
                   const std::string& title = "", int32_t state = 94,
                   const std::string& imagePath = "");

  LocalMessageDialog(int32_t type, std::string message, Later<void(int32_t)> callback,
                     std::string title, int32_t state, std::string imagePath);

 protected:
  void addTasks() override;
  void ready() override;
  void shown() override;

 private:
  void fillMessage();
  void fitHeight();
  void fillPicture();
  void arrangeButtons();

  const int32_t type_;
  const std::string message_, title_, imagePath_;
  std::map<std::string, Ptr<quorral::Texture>> colors_;  ///< button backgrounds by name
};

}  // namespace yolkmote
