#pragma once

#include "engine/BaseScene.h"

namespace yolkmote {

/// The campaigns with other games.
class LinkageScene : public BaseScene {
 public:
  LinkageScene();

 protected:
  void addedToContainer() override;
};

}  // namespace yolkmote
