#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

struct KitchenwareDef;

/// Presents each kitchenware that has become available, the latest first.
class AcquiredKitchenwareDialog : public ModalScene {
 public:
  /// Calls back at once when there is none.
  static void show(Later<void()> callback = {});

  AcquiredKitchenwareDialog(Ptr<KitchenwareDef> first, const Later<void()>& callback);
  void backButtonCallback() override;

 private:
  void layoutBuilt(const BuildResult&) override;
  void shown() override;
  void fill();

  Ptr<KitchenwareDef> kitchenware_;
};

}  // namespace yolkmote
