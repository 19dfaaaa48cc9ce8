/*
 * Turns stage places into window places for pointer events, and resizes the window of the current
 * graphics context.
 */
#include "support/Input.h"

#include <SDL.h>

#include "platform/quorral/core/Display.h"

void sendPointer(runtime::InputEvent::Type type, double x, double y) {
  auto& display = quorral::Display::current();
  const quorral::Rectangle& view = display.viewPort();
  // On a stage 320 wide, shown 640 wide, x 100 is 200 from the view port's left edge.
  display.window().push({.type = type,
                         .x = view.x + x * view.width / display.stage().stageWidth(),
                         .y = view.y + y * view.height / display.stage().stageHeight()});
}

void resizeWindow(int32_t width, int32_t height) {
  SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), width, height);
}
