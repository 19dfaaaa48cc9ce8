#pragma once

#include "scene/kitchen/KitchenUI.h"

namespace yolkmote {

/// Over the hurry button: the items that the player holds for it, one after the other.
class HurryBalloon : public KitchenUI {
 public:
  using KitchenUI::KitchenUI;

  /// Stays hidden when he holds none that helps this slot.
  void setup(int32_t kitchenwareType);
  void hide();
  /// Ends the round and leaves what shows.
  void halt() { next_.reset(); }

 private:
  void showTurn(size_t turn);
  Ptr<DisplayObject> pictureAt(size_t turn) const;

  std::vector<int32_t> usefulIds_;
  std::optional<runtime::Life> next_;  ///< of the call that shows the next item
};

}  // namespace yolkmote
