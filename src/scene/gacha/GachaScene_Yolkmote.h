#pragma once

#include "engine/BaseScene.h"

namespace yolkmote {

/// The gacha machines.
class GachaScene_Yolkmote : public BaseScene {
 public:
  GachaScene_Yolkmote();

 protected:
  void addedToContainer() override;
};

}  // namespace yolkmote
