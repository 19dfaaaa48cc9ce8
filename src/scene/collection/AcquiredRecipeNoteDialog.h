#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

struct RecipeNoteDef;

/// Presents each recipe note that the player has got, the latest first.
class AcquiredRecipeNoteDialog : public ModalScene {
 public:
  /// Calls back at once when there is none.
  static void show(Later<void()> callback = {});

  AcquiredRecipeNoteDialog(Ptr<RecipeNoteDef> first, const Later<void()>& callback);
  void backButtonCallback() override;

 private:
  void layoutBuilt(const BuildResult&) override;
  void fill();

  Ptr<RecipeNoteDef> note_;
};

}  // namespace yolkmote
