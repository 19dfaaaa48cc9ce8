#pragma once

#include "engine/BaseScene.h"

namespace yolkmote {

/// The book of all creatures.
class CollectionScene : public BaseScene {
 public:
  CollectionScene();

 protected:
  void addedToContainer() override;
};

}  // namespace yolkmote
