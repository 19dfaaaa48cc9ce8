#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// The first play's last question: may the game call? It stays on the stack, since home is made
/// anew behind it.
class PushInfoDialog : public ModalScene {
 public:
  static void show(const Later<void()>& callback);

  explicit PushInfoDialog(const Later<void()>& callback)
      : ModalScene({.layout = "PushInfoDialog", .menu = {}, .answering = NEVER_POPS}, callback) {}
  void backButtonCallback() override { answer(0); }

 protected:
  void layoutBuilt(const BuildResult&) override;

 private:
  void answer(int32_t pushFlags);
};

}  // namespace yolkmote
