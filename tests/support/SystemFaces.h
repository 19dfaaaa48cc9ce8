#pragma once

#include "platform/runtime/Faces.h"

/// Registers the game's faces without a package, from where the packer takes them.
inline void useSystemFaces() {
  for (const runtime::PackageFace& face : runtime::faces::packageFaces()) {
    runtime::faces::addFile(face.name, face.source, face.shape);
  }
}
