#pragma once

#include "engine/BaseScene.h"

namespace yolkmote {

/// The settings.
class OptionScene : public BaseScene {
 public:
  OptionScene();

 protected:
  void addedToContainer() override;
};

}  // namespace yolkmote
