#pragma once

#include "scene/collection/AcquiredDialog.h"

namespace yolkmote {

struct KitchenwareDef;

/// Presents each kitchenware that has become available, the latest first.
class AcquiredKitchenwareDialog : public AcquiredDialog<KitchenwareDef> {
 public:
  /// Calls back at once when there is none.
  static void show(Later<void()> callback = {});

  AcquiredKitchenwareDialog(Ptr<KitchenwareDef> first, const Later<void()>& callback);
  void backButtonCallback() override;

 private:
  void shown() override;
  void fill() override;
};

}  // namespace yolkmote
