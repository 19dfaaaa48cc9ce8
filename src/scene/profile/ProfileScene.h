#pragma once

#include "engine/BaseScene.h"

namespace yolkmote {

/// The player's own page.
class ProfileScene : public BaseScene {
 public:
  ProfileScene();

 protected:
  void addedToContainer() override;
};

}  // namespace yolkmote
