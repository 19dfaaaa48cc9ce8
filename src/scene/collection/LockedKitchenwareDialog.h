#pragma once

namespace yolkmote {

/// Says that a grade of kitchenware is still to be had.
class LockedKitchenwareDialog {
 public:
  static void show();
};

}  // namespace yolkmote
