#pragma once

#include "engine/BaseScene.h"

namespace vorel {
class ManuallySpineButton;
}

namespace yolkmote {

/// The player's room, with the creature that he placed there. What can be done in it comes later.
class HomeScene : public BaseScene {
 public:
  HomeScene() : BaseScene(TYPE_COVER_ALL) {}

  /// Tells the server, then leaves all other screens for a new home.
  static void open();

 protected:
  void setupProgress(Later<void(double)> onProgress) override;
  void addedToContainer() override;
  void advanceTime(double seconds) override;

 private:
  void layoutBuilt();

  Ptr<vorel::ManuallySpineButton> creature_;
};

}  // namespace yolkmote
