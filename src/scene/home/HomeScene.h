#pragma once

#include "engine/BaseScene.h"

namespace yolkmote {

/// The player's room.
class HomeScene : public BaseScene {
 public:
  HomeScene() : BaseScene(TYPE_COVER_ALL) {}
};

}  // namespace yolkmote
