#pragma once

#include "engine/BaseScene.h"

namespace yolkmote {

/// The rooms that the player owns.
class DecorationScene : public BaseScene {
 public:
  DecorationScene();

 protected:
  void addedToContainer() override;
};

}  // namespace yolkmote
