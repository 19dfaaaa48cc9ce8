#pragma once

#include <GLES3/gl3.h>

#include "platform/quorral/rendering/Painter.h"
#include "platform/runtime/Bitmap.h"

namespace quorral {

/// Between beginTarget() and endTarget(): the texture's upper left pixels, into a picture that is
/// there already.
inline void readTarget(Painter& painter, runtime::Bitmap& into) {
  painter.finishBatch();
  glReadPixels(0, 0, into.width(), into.height(), GL_RGBA, GL_UNSIGNED_BYTE, into.data());
}

}  // namespace quorral
