#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "platform/runtime/Object.h"
#include "platform/runtime/UrlInbox.h"

namespace runtime {

/// What the player does with the window, in its pixels from the top left.
struct InputEvent {
  enum Type {
    POINTER_DOWN,
    POINTER_MOVE,
    POINTER_UP,
    POINTER_HOVER,
    POINTER_LEFT,  ///< the mouse left the window
    KEY_DOWN,
    KEY_UP,
    TEXT,       ///< entered text
    TEXT_EDIT,  ///< text still being composed
    WHEEL,
    RESIZED,
    ACTIVATED,
    DEACTIVATED,
    OPENED_URL,       ///< the program was called with an address, also while it runs
    CONTEXT_RENEWED,  ///< everything that lay on the GPU is gone
    QUIT
  };
  Type type;
  int32_t pointer = 0;  ///< 0 is the mouse, fingers count from 1
  double x = 0, y = 0;
  double wheel = 0;  ///< lines, positive away from the player
  uint32_t key = 0;
  bool shift = false, ctrl = false;
  std::string text;
};

/// Key codes as the game knows them; letters and digits are their upper-case characters.
namespace keys {
constexpr uint32_t BACK = 16777238, MENU = 16777234, SEARCH = 16777247;
constexpr uint32_t BACKSPACE = 8, TAB = 9, ENTER = 13, END = 35, HOME = 36;
constexpr uint32_t LEFT = 37, UP = 38, RIGHT = 39, DOWN = 40, DELETE = 46;
}  // namespace keys

/// The native stage: a window with an OpenGL ES context. Escape arrives as the back key.
class Window {
 public:
  struct Settings {
    std::string title;
    int32_t width = 540, height = 959;  ///< pixels; less where the screen is too small
    bool visible = true;                ///< frames are not drawn into a window that nobody sees
  };
  explicit Window(const Settings& settings);  ///< throws std::runtime_error with the reason
  ~Window();
  Window(const Window&) = delete;

  int32_t width() const;  ///< of the drawable area, in pixels
  int32_t height() const;
  bool isVisible() const;
  void setFrameRate(double framesPerSecond) { frameRate_ = framesPerSecond; }

  /// "default" or "rotatedLeft" and so on; a desktop only remembers it and tells listeners.
  const std::string& orientation() const { return orientation_; }
  void setOrientation(const std::string& orientation);
  std::function<void(const std::string&)> onOrientation;

  /// Takes what happened since the last call; tests put their own input in with push().
  std::vector<InputEvent> takeInput();
  void push(InputEvent event);
  /// What later starts of the program leave there arrives as OPENED_URL.
  void receiveUrls(std::unique_ptr<UrlInbox> inbox);
  void startTextInput(double x, double y, double width, double height);
  void stopTextInput();

  /// The mouse pointer as a hand, over what can be pressed, or as usual.
  void showHand(bool hand);

  void present();
  /// Sleeps until the frame rate lets the next frame begin.
  void waitForNextFrame();
  /// Throws the GL context away and makes a new one, as a phone does to a program in the
  /// background.
  void renewContext();

 private:
  struct Impl;
  std::unique_ptr<Impl> impl_;
  double frameRate_ = 60;
  std::string orientation_ = "default";
};

}  // namespace runtime
