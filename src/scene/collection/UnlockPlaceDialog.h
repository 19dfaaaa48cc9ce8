#pragma once

#include "scene/collection/ShopNotice.h"

namespace yolkmote {

/// Says what the player needs to call a creature into the room.
class UnlockPlaceDialog : public ShopNotice {
 public:
  static void show() { push<UnlockPlaceDialog>(); }

  UnlockPlaceDialog() : ShopNotice("UnlockPlaceDialog") {}
};

}  // namespace yolkmote
