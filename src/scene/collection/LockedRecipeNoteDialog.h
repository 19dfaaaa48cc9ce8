#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// What a recipe note is waiting for.
class LockedRecipeNoteDialog : public ModalScene {
 public:
  static void show(int32_t recipeNoteId) { push<LockedRecipeNoteDialog>(recipeNoteId); }

  explicit LockedRecipeNoteDialog(int32_t recipeNoteId)
      : ModalScene({.layout = "LockedRecipeNoteDialog"}), id_(recipeNoteId) {}

 private:
  void layoutBuilt(const BuildResult&) override;

  const int32_t id_;
};

}  // namespace yolkmote
