#pragma once

#include <deque>

#include "engine/Engine.h"
#include "util/MessageTypes.h"

namespace vorel {
class ColorTextField;
}

namespace yolkmote {

/// The system's popup, above everything. It lasts as long as the program; a message that comes
/// while another is on screen waits for it.
class MessageDialog : public BaseScene, public MessageTypes {
 public:
  /// Releases all input locks, also when the message has to wait. The callback gets the number of
  /// the button, before the message is gone.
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
