#pragma once

#include "scene/collection/ShopNotice.h"

namespace yolkmote {

/// Says that a grade of kitchenware is still to be had.
class LockedKitchenwareDialog : public ShopNotice {
 public:
  static void show() { push<LockedKitchenwareDialog>(); }

  LockedKitchenwareDialog() : ShopNotice("LockedKitchenwareDialog") {}
};

}  // namespace yolkmote
