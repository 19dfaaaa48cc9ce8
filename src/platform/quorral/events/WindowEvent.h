#pragma once

#include "platform/quorral/events/Event.h"
#include "platform/runtime/Window.h"

namespace quorral {

/// What happens to the window beside touches, sent by Display::windowEvents().
class WindowEvent : public Event {
 public:
  static constexpr const char* KEY_DOWN = "keyDown";  ///< preventing BACK keeps the program open
  static constexpr const char* KEY_UP = "keyUp";
  static constexpr const char* TEXT = "text";
  static constexpr const char* TEXT_EDIT = "textEdit";
  static constexpr const char* WHEEL = "wheel";  ///< input.x and input.y are stage points
  static constexpr const char* RESIZED = "resized";
  static constexpr const char* ACTIVATED = "activated";
  static constexpr const char* DEACTIVATED = "deactivated";
  static constexpr const char* OPENED_URL = "openedUrl";
  static constexpr const char* CONTEXT_RENEWED = "contextRenewed";  ///< after a lost GPU context
  static constexpr const char* QUIT = "quit";  ///< preventing it keeps the program open
  /// The display is going: process-wide holders let their textures go.
  static constexpr const char* CLOSED = "closed";

  WindowEvent(const char* type, const runtime::InputEvent& input) : Event(type), input(input) {}

  const runtime::InputEvent& input;
};

}  // namespace quorral
