/*
 * Carries just the creature's id from show to layoutBuilt, which looks up the definition and the
 * player's record when the layout is ready.
 */
#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// What a recipe is waiting for.
class LockedRecipeDialog : public ModalScene {
 public:
  static void show(int32_t yolkmoteId) { push<LockedRecipeDialog>(yolkmoteId); }

  explicit LockedRecipeDialog(int32_t yolkmoteId)
      : ModalScene({.layout = "LockedRecipeDialog"}), id_(yolkmoteId) {}

 private:
  void layoutBuilt(const BuildResult&) override;

  const int32_t id_;
};

}  // namespace yolkmote
