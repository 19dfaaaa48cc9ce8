// Stands in until the renderer's sources arrive, which replace and delete this file.
#include "platform/quorral/core/Display.h"

namespace quorral {
Display* Display::ifCurrent() {
  return nullptr;
}
void Painter::drawObject(DisplayObject&) {}
}  // namespace quorral
