#pragma once

#include "platform/runtime/Window.h"

/// A real input event at a place on the current display's stage; it counts from the next frame on.
void sendPointer(runtime::InputEvent::Type type, double x, double y);
/// In pixels; the game hears of it with the next frame.
void resizeWindow(int32_t width, int32_t height);
