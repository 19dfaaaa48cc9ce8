#pragma once

#include "scene/collection/AcquiredDialog.h"

namespace yolkmote {

struct RecipeNoteDef;

/// Presents each recipe note that the player has got, the latest first.
class AcquiredRecipeNoteDialog : public AcquiredDialog<RecipeNoteDef> {
 public:
  /// Calls back at once when there is none.
  static void show(Later<void()> callback = {});

  AcquiredRecipeNoteDialog(Ptr<RecipeNoteDef> first, const Later<void()>& callback);

 private:
  void fill() override;
};

}  // namespace yolkmote
