#pragma once

#include "engine/motion/JugglerEx.h"

namespace yolkmote {

/// How a part of a screen reaches the clock of its scene.
class SceneControl {
 public:
  virtual ~SceneControl() = default;
  virtual JugglerEx& getSceneJuggler() = 0;
  virtual double getSceneFrameRate() = 0;  ///< frames per second while the scene is on top
};

}  // namespace yolkmote
