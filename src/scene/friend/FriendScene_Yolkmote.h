#pragma once

#include "engine/BaseScene.h"

namespace yolkmote {

/// Friends, requests, recommended players and the search.
class FriendScene_Yolkmote : public BaseScene {
 public:
  FriendScene_Yolkmote();

 protected:
  void addedToContainer() override;
};

}  // namespace yolkmote
