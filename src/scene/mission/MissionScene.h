#pragma once

#include "engine/BaseScene.h"

namespace yolkmote {

/// The missions and how far they have come.
class MissionScene : public BaseScene {
 public:
  MissionScene();

 protected:
  void addedToContainer() override;
};

}  // namespace yolkmote
