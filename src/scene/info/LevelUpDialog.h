/*
 * Sets the caller's old rank beside the player's current one, which must already be raised when
 * the dialog is built.
 */
#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Celebrates the player's new rank.
class LevelUpDialog : public ModalScene {
 public:
  static void show(int32_t lastLevel, Later<void()> callback);

  LevelUpDialog(int32_t lastLevel, const Later<void()>& callback);
  void dispose() override;

 private:
  void layoutBuilt(const BuildResult&) override;
  void shown() override;

  const int32_t lastLevel_;
};

}  // namespace yolkmote
