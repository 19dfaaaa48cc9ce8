#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// The terms of service. Who declines them is back at the title.
class agreeTosPhase : public ModalScene {
 public:
  /// The callback runs when the server knows that the player has accepted.
  static void show(Later<void()> callback);

  explicit agreeTosPhase(Later<void(int32_t)> answer);

 protected:
  void layoutBuilt(const BuildResult&) override;
};

}  // namespace yolkmote
