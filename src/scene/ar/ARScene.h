#pragma once

#include "engine/BaseScene.h"

namespace yolkmote {

/// The camera, with creatures in the picture.
class ARScene : public BaseScene {
 public:
  ARScene();
  /// Switches to the camera. The caller has the permissions and has told the server.
  static void show();

 protected:
  void addedToContainer() override;
};

}  // namespace yolkmote
