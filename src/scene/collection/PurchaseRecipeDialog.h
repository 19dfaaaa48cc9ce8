#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

struct RecipeNoteDef;

/// Sells a recipe note.
class PurchaseRecipeDialog : public ModalScene {
 public:
  /// `callback` runs only after a purchase, once the dialog has closed.
  static void show(int32_t id, Later<void()> callback) {
    push<PurchaseRecipeDialog>(id, std::move(callback));
  }

  PurchaseRecipeDialog(int32_t id, Later<void()> bought);

 private:
  void layoutBuilt(const BuildResult&) override;
  void updateScene();
  void buy();

  const Ptr<RecipeNoteDef> note_;
  const Later<void()> bought_;
};

}  // namespace yolkmote
