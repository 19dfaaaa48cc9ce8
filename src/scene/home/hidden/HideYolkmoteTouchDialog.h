#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

class HomeScene;

/// Names the hidden creature that was found and offers to share the room's picture. Its prize comes
/// while it leaves.
class HideYolkmoteTouchDialog : public ModalScene {
 public:
  static void show(int32_t hideYolkoId, HomeScene& home, const Later<void()>& showPrize) {
    push<HideYolkmoteTouchDialog>(hideYolkoId, home, showPrize);
  }

  HideYolkmoteTouchDialog(int32_t hideYolkoId, HomeScene& home, const Later<void()>& closed);

 protected:
  void layoutBuilt(const BuildResult&) override;
  void addedToContainer() override;

 private:
  const int32_t hideYolkoId_;
  HomeScene& home_;  ///< lies below as long as the dialog is on the stack
};

}  // namespace yolkmote
