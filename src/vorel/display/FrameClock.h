#pragma once

#include "platform/quorral/core/Display.h"

namespace vorel {

/// The display framework's own clock: skeletons, effects and films go on while a scene's clock
/// stands.
inline quorral::Juggler& frameClock() {
  return quorral::Display::current().juggler();
}

}  // namespace vorel
