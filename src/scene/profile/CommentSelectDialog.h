#pragma once

#include "ui/kit/Lists.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Picks the comment of the player's profile among those that he owns.
class CommentSelectDialog : public ModalScene {
 public:
  /// `callback` runs only after a choice, with the comment's id. In the opening the choice stays on
  /// the device, and the menu bars as they are.
  static void show(Later<void(int32_t)> callback, bool isOpening = false);

  CommentSelectDialog(Later<void(int32_t)> callback, bool isOpening);

 protected:
  void layoutBuilt(const BuildResult&) override;

 private:
  void bind(Row& row, int32_t id);
  void decide();

  const Later<void(int32_t)> callback_;
  const bool isOpening_;
  int32_t selected_;
  Rows<int32_t> comments_;
};

}  // namespace yolkmote
