#pragma once

#include <deque>

#include "engine/Engine.h"

namespace vorel {
class ColorTextField;
}

namespace yolkmote {

/// The system's popup, above everything. It lasts as long as the program; a message that comes
/// while another is on screen waits for it.
class MessageDialog : public BaseScene {
 public:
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

  /// Releases all input locks, so that the message can always be answered. The callback gets the
  /// number of the button, before the message is gone.
  static void show(int32_t type, const std::string& message, Later<void(int32_t)> callback = {},
                   const std::string& title = "", int32_t bgType = 0,
                   const std::string& imagePath = "", bool resize = true);
  static void createSingleton();
  static void clearSingleton();
  /// Forgets the waiting messages; the one on screen closes normally.
  static void removeAllStackedDialog();
  static void hide(int32_t result = RESULT_POSITIVE);
  static bool isShow();

  MessageDialog();

 private:
  struct Request {
    int32_t type;
    std::string message;
    Later<void(int32_t)> callback;
    std::string title, imagePath;
    bool resize;
  };
  /// One of the three layouts; parts that a layout lacks are null.
  struct Layout {
    Ptr<quorral::Sprite> root, body;
    Ptr<quorral::DisplayObject> frame, messageBack, buttonGroup;
    Ptr<vorel::ColorTextField> title, message;
    Ptr<quorral::Image> image;
    Ptr<quorral::DisplayObjectContainer> buttons[3];
  };
  /// What a long message stretched, to be put back.
  struct Grown {
    double frame, messageBack, message, buttonsY;
  };

  void load(Layout& layout, const std::string& name);
  void presentNext();  ///< nothing happens while no message waits or the layouts still load
  void fillPicture(Layout& layout);
  void arrangeButtons(Layout& layout);
  void grow(Layout& layout);
  void shrink(Layout& layout);
  void answer(int32_t result);
  void close(int32_t result);
  void finish(int32_t result);
  static void releaseFonts(Layout& layout);

  Layout text_, titled_, picture_;
  Layout* current_ = nullptr;  ///< null while nothing is on screen
  Request request_;
  std::deque<Request> waiting_;
  std::optional<Grown> grown_;
  int32_t pictureTicket_ = 0;  ///< a late picture must not appear in the next message
  bool closing_ = false;
};

}  // namespace yolkmote
