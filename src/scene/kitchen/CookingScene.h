#pragma once

#include <optional>

#include "engine/BaseScene.h"
#include "scene/kitchen/NavigateParam.h"

namespace yolkmote {

/// The kitchen. Home makes it once, pushes it for each visit and disposes it with itself.
class CookingScene : public BaseScene {
 public:
  /// `showCallback`: the scene has faded in. `backCallback`: the server has accepted the return.
  CookingScene(Later<void()> showCallback, Later<void()> backCallback);

  /// What is loaded once.
  void loadCookingScene(const Ptr<TaskQueue>& queue);
  /// What one visit needs; the caller pushes the scene when its queue is done.
  void setupCookingScene(const Ptr<TaskQueue>& queue, int32_t kitchenwareType,
                         const std::optional<NavigateParam>& navigateParam = {});
  /// Leaves and pops; home calls it after `backCallback`.
  void fadeOut();

 protected:
  void addedToContainer() override;

 private:
  Later<void()> showCallback_, backCallback_;
};

}  // namespace yolkmote
