#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Sends the money of the touches in a friend's room, and shows what came of it.
class PresentMoneyAndFriendlyDialog : public ModalScene {
 public:
  /// Calls back at once when nothing is to be sent.
  static void show(Later<void()> callback = {});
  PresentMoneyAndFriendlyDialog(int32_t addMoney, int32_t addFriendly,
                                const Later<void()>& callback);

 private:
  void layoutBuilt(const BuildResult&) override;

  const int32_t addMoney_, addFriendly_;
};

}  // namespace yolkmote
