#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Asks whether the new creature shall take the place of the one in the room.
class CookingPlaceConfirmDialog : public ModalScene {
 public:
  static void show(Later<void(int32_t)> callback) { push<CookingPlaceConfirmDialog>(callback); }

  explicit CookingPlaceConfirmDialog(Later<void(int32_t)> callback)
      : ModalScene({.layout = "CookingPlaceConfirmDialog",
                    .menu = VISIBLE_ON_LOWER_UI_WITHOUT_ROOM_BUTTON},
                   std::move(callback)) {}

 protected:
  void layoutBuilt(const BuildResult&) override;
};

}  // namespace yolkmote
