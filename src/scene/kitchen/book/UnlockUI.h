#pragma once

#include "scene/kitchen/KitchenUI.h"

namespace yolkmote {

/// The celebration of an unlocked recipe, in the place of the confirm page.
class UnlockUI : public KitchenUI {
 public:
  UnlockUI(CookingScene& owner, std::string_view path);

  void setup(int32_t yolkmoteId);
  void show(Later<void()> shown, Later<void()> closed);
  /// By a touch or the back key; nothing until it is shown.
  void close();
  /// Ends it at any moment, and tells nobody.
  void release();

 private:
  Later<void()> closed_;  ///< set while it can be closed
};

}  // namespace yolkmote
